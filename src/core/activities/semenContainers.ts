import { and, ne, sql } from 'drizzle-orm';
import { SEMEN_CONTAINER } from '@/constants/selectOptions';
import { database } from '@/database/database';
import { semenCollection } from '@/database/tables/activities';
import { getActivityCommonEnum, getEnumData } from '../lists/listValues';

/** What the breeding form offers as the semen's container. */
interface Container {
  /** The server id as text, or the local id of a list value. */
  sv_id: string | null;
  name: string | null;
}

/**
 * Those into which semen of this bull was collected; the bull is named by its server id or its local
 * id. A collection may know its container by the id alone: then the ranch's list names it.
 */
export async function getContainer(bull: number | string): Promise<Container[]> {
  const [used, list] = await Promise.all([
    database.read
      .selectDistinct({ sv_id: semenCollection.containerId, name: semenCollection.container })
      .from(semenCollection)
      .where(
        and(
          // Bound as it is: a column of numbers would read any local id as 0.
          sql`${bull} IN (${semenCollection.animalId}, ${semenCollection.animalLocalId})`,
          ne(semenCollection.containerId, ''),
        ),
      ),
    getEnumData(SEMEN_CONTAINER),
  ]);
  const names = new Map<string | null, string>();
  for (const { sv_id, name } of used) {
    const known = name || getActivityCommonEnum(list, sv_id, '');
    if (known) names.set(sv_id, known);
  }
  return [...names].map(([sv_id, name]) => ({ sv_id, name }));
}

/** The ranch's own list, where no bull is chosen. */
export const getAllContainer = async (): Promise<Container[]> =>
  (await getEnumData(SEMEN_CONTAINER)).map(({ id, name }) => ({ sv_id: id, name }));
