import { getTableName, is, Table } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import * as session from './tables/account';
import * as activities from './tables/activities';
import * as money from './tables/finance';
import * as lists from './tables/lists';
import * as register from './tables/ranch';
import * as schedule from './tables/schedule';

/** Raised when an upgrade has to change rows; a new column needs no more than its declaration. */
export const SCHEMA_VERSION = 14;

/** Every table of the phone's database, by its stored name. */
export const tables: ReadonlyMap<string, SQLiteTable> = new Map(
  [register, activities, money, lists, schedule, session]
    .flatMap((file) => Object.values<unknown>(file))
    .filter((value): value is SQLiteTable => is(value, Table))
    .map((table) => [getTableName(table), table]),
);
