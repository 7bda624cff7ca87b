import { startOfDay } from 'date-fns/startOfDay';
import { and, eq, gt, inArray, max, or, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import { database } from '@/database/database';
import type { Animal } from '@/store/recordTypes';

/** An activity table that has one row per animal. */
export type AnimalActivityTable = SQLiteTable &
  Record<'animalId' | 'animalLocalId' | 'movementDate' | 'activityCreatedOn', SQLiteColumn>;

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

/** The length of the day on which daylight saving time ends. */
const LONGEST_DAY_MS = 25 * 60 * 60 * 1000;

/**
 * Returns all activities of each animal from the last day on which it had one. Can include
 * activities of the evening before.
 */
function findActivitiesOfLastDay(animals: Animal[], { table, columns }: LatestColumns) {
  const { animalId, animalLocalId, movementDate, activityCreatedOn } = table;
  const last = database.read
    .select({ animalId, animalLocalId, date: max(movementDate).as('date') })
    .from(table)
    .where(activitiesOfAnimalsCondition(table, animals))
    .groupBy(animalId, animalLocalId)
    .as('last');
  return database.read
    .select({ animalId, animalLocalId, date: movementDate, enteredOn: activityCreatedOn, columns })
    .from(last)
    .innerJoin(
      table,
      and(
        eq(animalId, last.animalId),
        sql`${animalLocalId} IS ${last.animalLocalId}`,
        gt(movementDate, sql`${last.date} - ${LONGEST_DAY_MS}`),
      ),
    );
}

/**
 * Adds columns of their latest activities to the given animals. The columns are `null` for animals
 * without such an activity. If several tables define the same column, the latest activity counts.
 * Of several activities on the same day, the one that was entered last counts, because users
 * correct an activity by recording it again.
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

  const found = await Promise.all(kinds.map((kind) => findActivitiesOfLastDay(animals, kind)));
  const oldestFirst = found
    .flat()
    .map((activity) => ({ ...activity, day: startOfDay(Number(activity.date)).getTime() }))
    .sort((a, b) => a.day - b.day || Number(a.enteredOn) - Number(b.enteredOn));
  for (const { animalId, animalLocalId, columns } of oldestFirst) {
    const row = animalId
      ? byServerId.get(animalId as number)
      : byLocalId.get(animalLocalId as string);
    Object.assign(row ?? {}, columns);
  }
  return rows as (Animal & Extra)[];
}
