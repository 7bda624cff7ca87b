import { addMonths } from 'date-fns/addMonths';
import { startOfMonth } from 'date-fns/startOfMonth';
import { getTableName, sql } from 'drizzle-orm';
import { getActivityKindOrTreatment } from '@/constants/activityKinds';
import { database } from '@/database/database';
import { batches } from '@/database/tables/activityBatches';
import type { Activity, ActivityBatchRow, Animal, LatestActivity } from '@/store/recordTypes';
import { groupBy } from '@/utils/objectsAndLists';
import { activitiesOfAnimalsCondition } from '../animals/joinAnimalsWithLatestActivities';
import { WorkerManager } from '../workers/tableManager';
import { BatchManager } from './activityBatches';
import { syncedActivityKinds, syncedActivityKindsByName } from './syncedActivityKinds';

// A ranch can have 50,000 activities, so the functions of this file read only the activities that a
// screen shows.

const { pastureMaintenance: _, ...animalKinds } = syncedActivityKindsByName;

interface DatedActivity {
  movementDate: number | null;
  activityCreatedOn: number | null;
}

/** Sorts activities newest first. Of two with the same date, the one entered last comes first. */
const compareNewestFirst = (a: DatedActivity, b: DatedActivity) =>
  Number(b.movementDate) - Number(a.movementDate) ||
  Number(b.activityCreatedOn) - Number(a.activityCreatedOn);

/** Returns all activities of one animal, newest first. */
export async function getActivitiesOfAnimal(animal: Pick<Animal, 'id' | 'sv_id'>) {
  const rows = await Promise.all(
    Object.values(animalKinds).map(({ manager }) =>
      manager.where(activitiesOfAnimalsCondition(manager.table, [animal])),
    ),
  );
  return rows.flat().sort(compareNewestFirst);
}

/** Returns the breedings of one cow or heifer, newest first. */
export async function getBreedingsOfAnimal(cow: Pick<Animal, 'id' | 'sv_id'>) {
  const { manager } = syncedActivityKindsByName.breeding;
  const breedings = await manager.where(activitiesOfAnimalsCondition(manager.table, [cow]));
  return breedings.sort(compareNewestFirst);
}

const tableHasRows = syncedActivityKinds.map(
  ({ manager }) => `EXISTS (SELECT 1 FROM "${getTableName(manager.table)}")`,
);

export async function hasAnyActivity(): Promise<boolean> {
  const [row] = await database.read.rows(`SELECT ${tableHasRows.join(' OR ')}`);
  return row?.[0] === 1;
}

/** Returns the name of the user who has recorded an activity. */
export async function getNameOfRecordingUser(activity: Activity): Promise<string | undefined> {
  const batch = activity.activityBatchId
    ? await BatchManager.byServerId(activity.activityBatchId)
    : await BatchManager.byLocalId(activity.activityBatch ?? '');
  const [worker] = await WorkerManager.byServerIds(batch ? [batch.userId] : []);
  return worker?.fullName;
}

const rowsOfAllKinds = syncedActivityKinds
  .map(({ manager }) => getTableName(manager.table))
  .map(
    (
      table,
    ) => `SELECT '${table}' AS TableName, id, sv_id, activityBatch, activityBatchId AS batchId,
      activityType, activityTypeId, activityCreatedOn FROM "${table}"`,
  )
  .join(' UNION ALL ');

/**
 * Returns the seven activities that were recorded last. An activity with several animals or
 * pastures has several database rows, of which only one is returned.
 */
export const dashboardLatestActivities = () =>
  database.records<LatestActivity>(`
    WITH latest AS (
      SELECT *, count(*) AS counts FROM (${rowsOfAllKinds})
      WHERE activityBatch IS NOT NULL
      GROUP BY activityBatch ORDER BY activityCreatedOn DESC LIMIT 7
    )
    SELECT latest.*, batches.notes, batches.userId, batches.activityDate,
      (SELECT fullName FROM workers WHERE sv_id = batches.userId) AS userName
    FROM latest LEFT JOIN batches ON batches.id = (
      SELECT id FROM batches
      WHERE batchId <> 0 AND sv_id = batchId OR batchId = 0 AND id = activityBatch
      LIMIT 1
    )
    ORDER BY activityCreatedOn DESC`);

export interface MonthWithActivities {
  /** The start of the month and the start of the month after it, in the device's time zone. */
  start: number;
  end: number;
  /**
   * The number of activities between `start` and `end`. An activity with several animals counts
   * once.
   */
  count: number;
}

/**
 * Returns the months that have activities, each with the number of its activities, newest month
 * first.
 */
export async function getMonthsWithActivities(): Promise<MonthWithActivities[]> {
  const [range] = await database.read.rows(
    'SELECT min(activityDate), max(activityDate) FROM batches',
  );
  const [oldest, newest] = (range ?? []) as (number | null)[];
  if (oldest == null || newest == null) return [];
  const monthStarts = [startOfMonth(addMonths(newest, 1)).getTime()];
  while ((monthStarts.at(-1) as number) > oldest) {
    monthStarts.push(addMonths(monthStarts.at(-1) as number, -1).getTime());
  }
  const months = monthStarts
    .slice(1)
    .map((start, index) => ({ start, end: monthStarts[index] as number }));
  const counted = await database.records<MonthWithActivities>(
    `SELECT value ->> 'start' AS start, value ->> 'end' AS end,
      (SELECT count(*) FROM batches
        WHERE activityDate >= value ->> 'start' AND activityDate < value ->> 'end') AS count
    FROM json_each(?)`,
    JSON.stringify(months),
  );
  return counted.filter(({ count }) => count > 0);
}

/**
 * Returns the months of the given activities, each with the number of its activities, newest month
 * first.
 */
export function extractMonthsFromActivities(
  activities: readonly { movementDate: number | null }[],
): MonthWithActivities[] {
  const days = activities.map(({ movementDate }) => startOfMonth(Number(movementDate)));
  return [...groupBy(days, (start) => start.getTime())]
    .map(([start, { length }]) => ({
      start,
      end: addMonths(start, 1).getTime(),
      count: length,
    }))
    .sort((a, b) => b.start - a.start);
}

/** An activity in the history, with all of its animals or pastures as one entry. */
interface HistoryEntry extends LatestActivity {
  /**
   * The first database row of the activity, for the values that are the same for all of its
   * animals.
   */
  first: Activity;
  /**
   * The sum of all weights or prices of the activity; 0 for activities without weights or prices.
   */
  total: number;
}

const HISTORY_PAGE = 30;

interface Summary {
  batch: string;
  /** The local id of the activity's first database row. */
  id: string;
  counts: number;
  total: number;
}

/**
 * Returns the activities of one kind with their first row, the number of their rows, and the sum of
 * their weights or prices.
 */
async function summarizeBatches(
  { manager }: (typeof syncedActivityKinds)[number],
  page: ActivityBatchRow[],
) {
  const amount = ['weight', 'salePrice'].find((name) => name in manager.table) ?? '0';
  // Because the query contains `min(done.rowid)`, SQLite returns the id of the row with the
  // smallest `rowid`.
  const found = await database.records<Summary>(
    `SELECT batches.id AS batch, done.id, min(done.rowid), count(*) AS counts, total(${amount}) AS total
    FROM json_each(?) JOIN batches ON batches.id = value
    JOIN "${getTableName(manager.table)}" AS done
      ON batches.sv_id <> 0 AND done.activityBatchId = batches.sv_id
      OR done.sv_id = 0 AND done.activityBatch = batches.id
    GROUP BY batches.id`,
    JSON.stringify(page.map(({ id }) => id)),
  );
  const rows: Activity[] = await manager.byLocalIds(found.map(({ id }) => id));
  const first = new Map(rows.map((row) => [row.id, row]));
  return found.map((summary) => ({ ...summary, first: first.get(summary.id) as Activity }));
}

const kindOf = ({ activityTypeId }: ActivityBatchRow) =>
  syncedActivityKindsByName[getActivityKindOrTreatment(activityTypeId)];

/**
 * Returns one page of a month's activities, newest first. Skips activities whose animals or
 * pastures were not pulled yet.
 */
export async function getActivityHistoryPage(
  { start, end }: Pick<MonthWithActivities, 'start' | 'end'>,
  page = 1,
): Promise<HistoryEntry[]> {
  const { activityDate } = batches;
  const listed = await BatchManager.find(
    sql`WHERE ${activityDate} >= ${start} AND ${activityDate} < ${end}
      ORDER BY ${activityDate} DESC, rowid DESC LIMIT ${HISTORY_PAGE} OFFSET ${(page - 1) * HISTORY_PAGE}`,
  );
  const [workers, ...summarized] = await Promise.all([
    WorkerManager.byServerIds(listed.map(({ userId }) => userId)),
    ...[...groupBy(listed, kindOf)].map(([kind, batchesOfKind]) =>
      summarizeBatches(kind, batchesOfKind),
    ),
  ]);
  const names = new Map(workers.map(({ sv_id, fullName }) => [sv_id, fullName]));
  const found = new Map(summarized.flat().map((summary) => [summary.batch, summary]));
  return listed.flatMap((batch) => {
    const summary = found.get(batch.id);
    if (!summary) return [];
    const { id, counts, total, first } = summary;
    return {
      id,
      counts,
      total,
      first,
      sv_id: first.sv_id ?? 0,
      batchId: first.activityBatchId ?? 0,
      TableName: getTableName(kindOf(batch).manager.table),
      activityBatch: first.activityBatch ?? '',
      activityTypeId: first.activityTypeId ?? 0,
      activityType: first.activityType ?? '',
      activityCreatedOn: first.activityCreatedOn ?? 0,
      notes: batch.notes,
      userId: batch.userId,
      userName: names.get(batch.userId) ?? null,
      activityDate: batch.activityDate,
    };
  });
}
