import { getTableName, is, Table } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import * as batches from './tables/activityBatches';
import * as activities from './tables/activityTables';
import * as ranch from './tables/animalsAndRanch';
import * as finance from './tables/finance';
import * as pullTimes from './tables/lastPullTimes';
import * as lists from './tables/listsAndForms';
import * as notifications from './tables/notifications';
import * as reports from './tables/reportsAndMilkChart';
import * as olderVersions from './tables/tablesOfOlderVersions';
import * as tasks from './tables/tasks';
import * as analytics from './tables/unsentAnalyticsEvents';
import * as userAndPreferences from './tables/userAndRanchPreferences';

/**
 * The version of the database. Increase it when you add an entry to `migrations`. New tables and
 * columns are created without one, but a column that a pull fills needs `resetWatermarks`.
 */
export const SCHEMA_VERSION = 14;

/** All tables of the local database by their SQL name. */
export const tables: ReadonlyMap<string, SQLiteTable> = new Map(
  [
    batches,
    activities,
    ranch,
    finance,
    pullTimes,
    lists,
    notifications,
    reports,
    userAndPreferences,
    olderVersions,
    tasks,
    analytics,
  ]
    .flatMap((file) => Object.values<unknown>(file))
    .filter((value): value is SQLiteTable => is(value, Table))
    .map((table) => [getTableName(table), table]),
);
