import { endOfDay } from 'date-fns/endOfDay';
import { startOfDay } from 'date-fns/startOfDay';
import { eq, getTableName, inArray, sql } from 'drizzle-orm';
import { BREEDING_STATUS_OPEN, breedStatusIds, statusIds } from '@/constants/animals';
import type { NewRow, Row, RowPatch } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import { and } from '@/database/sqlConditions';
import { animal } from '@/database/tables/animalsAndRanch';
import { enums } from '@/database/tables/listsAndForms';
import { groupBy } from '@/utils/objectsAndLists';
import { AnimalManager } from '../../animals/tableManager';
import { ListValueManager } from '../../lists/tableManagers';
import type { ActivityKindDefinition, ActivityTable, AnyActivity } from './activityKindDefinition';

/**
 * Column values that remove an animal from its pasture and its groups, because it was sold or has
 * died.
 */
export const clearedPastureAndGroupColumns = {
  pastureId: 0,
  pasture: '',
  cattleGroupId: 0,
  cattleGroups: '',
  multiGroupIds: [],
  multiGroupNames: [],
};

/** The changes that an activity makes to one animal. */
export interface AnimalChange {
  /** The local id of the activity's batch, which is one save of an activity form. */
  batch: string;
  /** When the activity was performed, in epoch milliseconds. */
  performedAt: number;
  /**
   * When the activity was entered, in epoch milliseconds. Missing for an activity that the user is
   * saving now, because nothing was entered later.
   */
  enteredAt?: number;
  /** The server id of the animal. */
  animalId: number;
  patch: RowPatch<typeof animal>;
  setsOpenStatus?: true;
}

/** SQL condition: the stored activity `done` was entered after the late activity. */
const IS_ENTERED_LATER = 'done.sv_id <> 0 AND done.activityCreatedOn > enteredAt';
/** SQL condition: the stored activity `done` has a later day, or the same day and a later entry. */
const IS_DONE_LATER = `done.movementDate >= startOfDay
  AND (done.movementDate > endOfDay OR (${IS_ENTERED_LATER}))`;

/**
 * A late activity does not change `columns` of its animal if `table` has a row `done` of this animal
 * for which the SQL condition `condition` is true.
 */
interface ProtectedColumns {
  table: string;
  condition: string;
  columns: string[];
}

/** `createAnimalChangeMapper` adds the columns that each kind of activity changes. */
const protectedColumns: ProtectedColumns[] = [
  {
    // An animal that was added with an expected calving date was pregnant on that day. A breeding of
    // an earlier day doesn't change this, because it has led to the pregnancy. If the date comes from
    // a late pregnancy check instead, the breeding may be later than the check, but only the server
    // can tell where the date comes from.
    table: `(SELECT sv_id AS animalId, id AS animalLocalId, created_at FROM animal
      WHERE expectedCalvingDate > 0)`,
    condition: `newBreedStatus = ${breedStatusIds.Exposed} AND done.created_at > endOfDay`,
    columns: ['breedStatusId', 'breedStatusName', 'expectedCalvingDate'],
  },
];

/**
 * Returns a function that converts a database row of an activity to the changes of its animal.
 * Returns `undefined` for kinds of activities that do not change animals.
 */
export function createAnimalChangeMapper<
  Table extends ActivityTable,
  Saved extends AnyActivity,
  Own,
>({
  table,
  changesOnAnimal,
  columnsOfSingleEvent = [],
  setsOpenStatus,
}: ActivityKindDefinition<Table, Saved, Own>) {
  if (!changesOnAnimal) return undefined;
  const byCondition = groupBy(Object.keys(changesOnAnimal({} as Row<Table>)), (column) =>
    columnsOfSingleEvent.some((one) => one === column) ? IS_ENTERED_LATER : IS_DONE_LATER,
  );
  for (const [condition, columns] of byCondition)
    protectedColumns.push({ table: `"${getTableName(table)}"`, condition, columns });
  return (row: Row<Table>): AnimalChange => ({
    batch: row.activityBatch as string,
    performedAt: row.movementDate as number,
    animalId: row.animalId as number,
    patch: { id: row.animalLocalId as string, ...changesOnAnimal(row) },
    setsOpenStatus,
  });
}

/**
 * Returns an SQL query for the positions of late activities that must not change the columns of
 * `protectedColumns[index]`.
 */
const selectLateActivities = ({ table, condition }: ProtectedColumns, index: number) =>
  `SELECT DISTINCT position, ${index} FROM late JOIN ${table} AS done
   ON done.animalId = serverId AND ${condition}
     AND (serverId <> 0 OR done.animalLocalId = late.id)`;

/**
 * Returns the new column values of the animals. If an activity is recorded late, it does not change
 * columns that an activity of a later day has already changed. The server does the same. Of several
 * activities on the same day, the last recorded one counts. For example, a weighing that the server
 * has refused does not replace the weight that the user has recorded instead.
 */
async function withoutOutdatedValues(
  writer: Writer,
  changes: AnimalChange[],
): Promise<AnimalChange['patch'][]> {
  const patches = changes.map(({ patch }) => patch);
  const today = startOfDay(new Date()).getTime();
  const late = changes.flatMap(({ performedAt, enteredAt, animalId, patch }, position) => {
    if (!performedAt || (performedAt >= today && !enteredAt)) return [];
    const day = [startOfDay(performedAt).getTime(), endOfDay(performedAt).getTime()];
    return [[position, animalId, patch.id, ...day, enteredAt, patch.breedStatusId]];
  });
  if (late.length === 0) return patches;
  const found = await writer.rows(
    `WITH late AS MATERIALIZED (
       SELECT value ->> 0 AS position, value ->> 1 AS serverId, value ->> 2 AS id,
         value ->> 3 AS startOfDay, value ->> 4 AS endOfDay, value ->> 5 AS enteredAt,
         value ->> 6 AS newBreedStatus
       FROM json_each(?)
     ) ${protectedColumns.map(selectLateActivities).join(' UNION ALL ')}`,
    [JSON.stringify(late)],
  );
  for (const [position, index] of found as [number, number][]) {
    const left = Object.entries(patches[position] ?? {}).filter(
      ([name]) => !protectedColumns[index]?.columns.includes(name),
    );
    patches[position] = Object.fromEntries(left) as AnimalChange['patch'];
  }
  return patches;
}

/** The lists whose values activities set on animals, with the columns of the value's id and name. */
const columnsByList = {
  AnimalType: ['animalTypeId', 'animalType'],
  AnimalGender: ['animalGenderId', 'animalGender'],
  AnimalStatus: ['animalStatusId', 'animalStatus'],
  BreedStatus: ['breedStatusId', 'breedStatusName'],
} as const;

/**
 * Activities know only the English names of the types and statuses that they set. Replaces them
 * with the names in the user's language, in which the server returns the animals, too.
 */
async function translateNames(writer: Writer, patches: NewRow<typeof animal>[]): Promise<void> {
  const lists = Object.keys(columnsByList);
  const values = await ListValueManager.where(inArray(enums.entityType, lists), writer);
  for (const { entityType, sv_id, name } of values) {
    const [idColumn, nameColumn] = columnsByList[entityType as keyof typeof columnsByList];
    for (const patch of patches) if (patch[idColumn] === sv_id) patch[nameColumn] = name;
  }
}

const columnsOf = (patch: object) => Object.keys(patch).join();

/**
 * Changes animals according to activities, in the given order. `otherColumns` are additional values
 * that are set on all of these animals.
 */
export async function applyAnimalChanges(
  writer: Writer,
  changes: AnimalChange[],
  otherColumns: NewRow<typeof animal> = {},
): Promise<void> {
  const byAnimal = new Map<string, RowPatch<typeof animal>>();
  for (const patch of await withoutOutdatedValues(writer, changes)) {
    const earlier = byAnimal.get(patch.id);
    if (earlier) Object.assign(earlier, patch);
    else byAnimal.set(patch.id, Object.assign(patch, otherColumns));
  }
  const openStatus: NewRow<typeof animal> = {
    breedStatusId: BREEDING_STATUS_OPEN.id,
    breedStatusName: BREEDING_STATUS_OPEN.name,
  };
  await translateNames(writer, [...byAnimal.values(), openStatus]);
  for (const [columns, patches] of groupBy([...byAnimal.values()], columnsOf)) {
    if (columns !== 'id') await AnimalManager.updateEach(writer, patches);
  }
  const isAnimalOf = (some: AnimalChange[]) =>
    sql`${animal.id} IN (SELECT value FROM json_each(${JSON.stringify(some.map(({ patch }) => patch.id))}))`;
  // Sold and dead animals must not be in a pasture or group, even if a movement is applied after
  // the sale or death.
  const moved = changes.filter(({ patch }) => 'pastureId' in patch || 'cattleGroupId' in patch);
  if (moved.length > 0) {
    const isSoldOrDead = inArray(animal.animalStatusId, [statusIds.Dead, statusIds.Sold]);
    await AnimalManager.updateWhere(
      writer,
      and(isSoldOrDead, isAnimalOf(moved)),
      clearedPastureAndGroupColumns,
    );
  }
  const opened = changes.filter(({ setsOpenStatus }) => setsOpenStatus);
  if (opened.length > 0) {
    const hasNoStatus = eq(animal.breedStatusId, 0);
    await AnimalManager.updateWhere(writer, and(hasNoStatus, isAnimalOf(opened)), openStatus);
  }
}
