import { and, eq, or, sql } from 'drizzle-orm';
import { database } from '@/database/database';
import { animal } from '@/database/tables/ranch';
import type { Animal } from '@/store/rows';
import { AnimalManager } from './tableManager';

/** Who stands in a pasture, by the back end's number of it. */
export const animalsInPasture = (id: number): Promise<Animal[]> =>
  AnimalManager.where(
    and(
      or(eq(animal.pastureId, id), eq(animal.pasture_id, String(id))),
      eq(animal.isDeleted, false),
    ),
  );

/** Who belongs to a group, deleted animals included. */
export function animalsInGroup(id: number): Promise<Animal[]> {
  const groups = sql`CASE WHEN json_valid(${animal.cattleGroups}) THEN ${animal.cattleGroups} ELSE '[]' END`;
  return AnimalManager.where(
    sql`EXISTS (SELECT 1 FROM json_tree(${groups}) WHERE key = 'id' AND CAST(atom AS INTEGER) = ${id})`,
  );
}

/** How many stand in each pasture, and belong to each group: `counts.get(pasture.sv_id) ?? 0` */
const counted = async (statement: string) =>
  new Map(
    (await database.records<{ id: number; animals: number }>(statement)).map(({ id, animals }) => [
      id,
      animals,
    ]),
  );

export const countByPasture = () =>
  counted(
    'SELECT pastureId AS id, count(*) AS animals FROM animal WHERE isDeleted IS NOT 1 GROUP BY 1',
  );

export const countByGroup = () =>
  counted(`SELECT groups.value AS id, count(*) AS animals
    FROM animal, json_each(CASE WHEN json_valid(multiGroupIds) THEN multiGroupIds ELSE '[]' END) AS groups
    WHERE isDeleted IS NOT 1 GROUP BY 1`);
