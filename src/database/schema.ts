import { getTableName, is, Table } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import * as batches from './tables/activityBatches';
import * as activities from './tables/activityTables';
import * as ranch from './tables/animalsAndRanch';
import * as financeCategories from './tables/financeCategories';
import * as finance from './tables/financeRecordsAndTypes';
import * as pullTimes from './tables/lastPullTimes';
import * as lists from './tables/listsAndForms';
import * as notifications from './tables/notifications';
import * as preferences from './tables/ranchPreferences';
import * as recordTypes from './tables/recordTypesLinkableToTasks';
import * as reports from './tables/reportsAndMilkChart';
import * as user from './tables/signedInUser';
import * as olderVersions from './tables/tablesOfOlderVersions';
import * as taskLinks from './tables/taskLinks';
import * as tasks from './tables/tasks';
import * as analytics from './tables/unsentAnalyticsEvents';

/**
 * The version of the database. Increase it when you add an entry to `migrations`. New tables and
 * columns don't need a new version.
 */
export const SCHEMA_VERSION = 14;

/** All tables of the local database by their SQL name. */
export const tables: ReadonlyMap<string, SQLiteTable> = new Map(
  [
    batches,
    activities,
    ranch,
    financeCategories,
    finance,
    pullTimes,
    recordTypes,
    lists,
    notifications,
    preferences,
    reports,
    user,
    olderVersions,
    tasks,
    taskLinks,
    analytics,
  ]
    .flatMap((file) => Object.values<unknown>(file))
    .filter((value): value is SQLiteTable => is(value, Table))
    .map((table) => [getTableName(table), table]),
);
