import { and, ne, sql } from 'drizzle-orm';
import type { ListKind } from '@/constants/choiceLists';
import { database } from '@/database/database';
import { semenCollection } from '@/database/tables/activityTables';
import { getActivityCommonEnum, getEnumData } from '../lists/readChoiceLists';

const SEMEN_CONTAINER: ListKind = 'SemenContainer';

/** A semen container that the breeding form offers. */
interface Container {
  /** The server id of the semen container as text, or its local id. */
  sv_id: string | null;
  name: string | null;
}

/**
 * Returns the containers that have semen of a bull. `bull` is the server id or local id of the
 * bull. A container that is no longer in the ranch's list has the name that was recorded with the
 * semen collection.
 */
export async function getContainer(bull: number | string): Promise<Container[]> {
  const [used, list] = await Promise.all([
    database.read
      .selectDistinct({ sv_id: semenCollection.containerId, name: semenCollection.container })
      .from(semenCollection)
      .where(
        and(
          // With `eq`, Drizzle would convert a local id to the type of the column `animalId`, which
          // yields 0.
          sql`${bull} IN (${semenCollection.animalId}, ${semenCollection.animalLocalId})`,
          ne(semenCollection.containerId, ''),
        ),
      ),
    getEnumData(SEMEN_CONTAINER),
  ]);
  const names = new Map<string | null, string>();
  for (const { sv_id, name } of used) {
    const containerName = getActivityCommonEnum(list, sv_id, '') || name;
    if (containerName) names.set(sv_id, containerName);
  }
  return [...names].map(([sv_id, name]) => ({ sv_id, name }));
}

/** Returns all semen containers of the ranch, for breedings without a selected bull. */
export const getAllContainer = async (): Promise<Container[]> =>
  (await getEnumData(SEMEN_CONTAINER))
    .filter(({ isDelete }) => !isDelete)
    .map(({ id, name }) => ({ sv_id: id, name }));
