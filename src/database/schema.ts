import { getTableName, is, Table } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import * as account from './tables/accountAndSync';
import * as activities from './tables/activitiesByKind';
import * as ranch from './tables/animalsAndRanch';
import * as finance from './tables/financeRecordsAndCategories';
import * as lists from './tables/listsAndForms';
import * as schedule from './tables/tasksAndNotifications';

/**
 * The version of the database. Increase it when you add an entry to `migrations`. New tables and
 * columns don't need a new version.
 */
export const SCHEMA_VERSION = 14;

/** All tables of the local database by their SQL name. */
export const tables: ReadonlyMap<string, SQLiteTable> = new Map(
  [ranch, activities, finance, lists, schedule, account]
    .flatMap((file) => Object.values<unknown>(file))
    .filter((value): value is SQLiteTable => is(value, Table))
    .map((table) => [getTableName(table), table]),
);
