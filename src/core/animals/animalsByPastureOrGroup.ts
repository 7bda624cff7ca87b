import { and, eq, or, sql } from 'drizzle-orm';
import { database } from '@/database/database';
import { animal } from '@/database/tables/animalsAndRanch';
import type { Animal } from '@/store/recordTypes';
import { AnimalManager } from './tableManager';

export const getAnimalsInPasture = (pastureServerId: number): Promise<Animal[]> =>
  AnimalManager.where(
    and(
      or(eq(animal.pastureId, pastureServerId), eq(animal.pasture_id, String(pastureServerId))),
      eq(animal.isDeleted, false),
    ),
  );

/** Returns the animals of a group, including deleted ones. */
export function getAnimalsInGroup(groupServerId: number): Promise<Animal[]> {
  const groups = sql`CASE WHEN json_valid(${animal.cattleGroups}) THEN ${animal.cattleGroups} ELSE '[]' END`;
  return AnimalManager.where(
    sql`EXISTS (SELECT 1 FROM json_each(${groups}) WHERE CAST(value ->> 'id' AS INTEGER) = ${groupServerId})`,
  );
}

/**
 * Returns the number of animals in each pasture or group, by its server id:
 * `counts.get(pasture.sv_id) ?? 0`
 */
const queryCounts = async (statement: string) =>
  new Map(
    (await database.records<{ id: number; animals: number }>(statement)).map(({ id, animals }) => [
      id,
      animals,
    ]),
  );

export const countAnimalsByPasture = () =>
  queryCounts(
    'SELECT pastureId AS id, count(*) AS animals FROM animal WHERE isDeleted IS NOT 1 GROUP BY 1',
  );

export const countAnimalsByGroup = () =>
  queryCounts(`SELECT groups.value AS id, count(*) AS animals
    FROM animal, json_each(CASE WHEN json_valid(multiGroupIds) THEN multiGroupIds ELSE '[]' END) AS groups
    WHERE isDeleted IS NOT 1 GROUP BY 1`);
