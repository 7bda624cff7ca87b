import { and, eq, inArray, max, or, type SQL } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import { database } from '@/database/database';
import type { Animal } from '@/store/recordTypes';

/** An activity table that has one row per animal. */
export type AnimalActivityTable = SQLiteTable &
  Record<'animalId' | 'animalLocalId' | 'movementDate', SQLiteColumn>;

type Columns = Record<string, SQLiteColumn | SQL>;

interface LatestColumns {
  table: AnimalActivityTable;
  columns: Columns;
}

/**
 * Defines which columns of an animal's latest activity are added to the row of the animal, and
 * under which names.
 */
export const defineLatestActivityColumns = <Table extends AnimalActivityTable>(
  table: Table,
  columns: (row: Table) => Columns,
): LatestColumns => ({ table, columns: columns(table) });

/**
 * Returns an SQL condition for the activities of these animals. Activities that were recorded
 * before an animal had a server id contain only its local id.
 */
export const activitiesOfAnimalsCondition = (
  { animalId, animalLocalId }: Pick<AnimalActivityTable, 'animalId' | 'animalLocalId'>,
  animals: Pick<Animal, 'id' | 'sv_id'>[],
) =>
  or(
    inArray(
      animalId,
      animals.map(({ sv_id }) => sv_id).filter((id) => id !== 0),
    ),
    and(
      eq(animalId, 0),
      inArray(
        animalLocalId,
        animals.map(({ id }) => id),
      ),
    ),
  );

/**
 * Adds columns of their latest activities to the given animals. The columns are `null` for animals
 * without such an activity. If several tables define the same column, the latest activity counts.
 */
export async function extendAnimalsWithLatestActivities<Extra>(
  animals: Animal[],
  kinds: LatestColumns[],
): Promise<(Animal & Extra)[]> {
  const emptyColumns = Object.fromEntries(
    kinds.flatMap(({ columns }) => Object.keys(columns).map((name) => [name, null])),
  );
  const rows = animals.map((animal) => ({ ...animal, ...emptyColumns }));
  const byServerId = new Map(rows.map((row) => [row.sv_id, row]));
  const byLocalId = new Map(rows.map((row) => [row.id, row]));
  byServerId.delete(0);

  const latest = [];
  for (const { table, columns } of kinds) {
    const { animalId, animalLocalId, movementDate } = table;
    // Because the query contains `max(movementDate)`, SQLite returns the other columns from the
    // latest row.
    const found = await database.read
      .select({ animalId, animalLocalId, date: max(movementDate), columns })
      .from(table)
      .where(activitiesOfAnimalsCondition(table, animals))
      .groupBy(animalId, animalLocalId);
    latest.push(...found);
  }
  latest.sort((a, b) => Number(a.date) - Number(b.date));
  for (const { animalId, animalLocalId, columns } of latest) {
    const row = animalId
      ? byServerId.get(animalId as number)
      : byLocalId.get(animalLocalId as string);
    Object.assign(row ?? {}, columns);
  }
  return rows as (Animal & Extra)[];
}
