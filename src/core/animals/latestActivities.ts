import { and, eq, inArray, max, or, type SQL } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import { database } from '@/database/database';
import type { Animal } from '@/store/rows';

/** A table of what was done to animals, one by one. */
export type AnimalActivityTable = SQLiteTable &
  Record<'animalId' | 'animalLocalId' | 'movementDate', SQLiteColumn>;

type Columns = Record<string, SQLiteColumn | SQL>;

interface Latest {
  table: AnimalActivityTable;
  columns: Columns;
}

/** What the latest row of a kind says, under the names that this gets beside an animal. */
export const latestActivityColumns = <Table extends AnimalActivityTable>(
  table: Table,
  columns: (row: Table) => Columns,
): Latest => ({ table, columns: columns(table) });

/**
 * What was done to these animals. What was recorded before the back end knew an animal names it by
 * its local id alone.
 */
export const isActivityOfAnimals = (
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
 * Tells beside each animal what was last done to it, kind by kind; null where it never was.
 */
export async function withLatestActivities<Extra>(
  animals: Animal[],
  kinds: Latest[],
): Promise<(Animal & Extra)[]> {
  const nothing = Object.fromEntries(
    kinds.flatMap(({ columns }) => Object.keys(columns).map((name) => [name, null])),
  );
  const rows = animals.map((animal) => ({ ...animal, ...nothing }));
  const byServerId = new Map(rows.map((row) => [row.sv_id, row]));
  const byLocalId = new Map(rows.map((row) => [row.id, row]));
  byServerId.delete(0);

  for (const { table, columns } of kinds) {
    const { animalId, animalLocalId, movementDate } = table;
    // SQLite takes the other columns from the row that has the greatest date.
    const found = await database.read
      .select({ animalId, animalLocalId, date: max(movementDate), columns })
      .from(table)
      .where(isActivityOfAnimals(table, animals))
      .groupBy(animalId, animalLocalId);
    found.sort((a, b) => Number(a.date) - Number(b.date));
    for (const { animalId, animalLocalId, columns } of found) {
      const row = animalId
        ? byServerId.get(animalId as number)
        : byLocalId.get(animalLocalId as string);
      Object.assign(row ?? {}, columns);
    }
  }
  return rows as (Animal & Extra)[];
}
