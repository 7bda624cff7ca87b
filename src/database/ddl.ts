import { is, SQL } from 'drizzle-orm';
import {
  getTableConfig,
  SQLiteAsyncDialect,
  type SQLiteColumn,
  type SQLiteTable,
} from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValue';
import { encode } from './encode';

/** For names of our own, never for one from outside. */
export const quoted = (name: string) => `"${name}"`;

export const literal = (value: SqlValue) =>
  typeof value === 'string' ? `'${value}'` : String(value);

/** What a column holds when nobody has written it; nothing for an optional one. */
export const emptyValue = (column: SQLiteColumn): SqlValue =>
  column.notNull && !column.primary ? encode(column, undefined) : null;

/** Columns have no SQL type. */
function columnText(column: SQLiteColumn) {
  if (column.primary) return `${quoted(column.name)} PRIMARY KEY NOT NULL`;
  const empty = emptyValue(column);
  return empty === null ? quoted(column.name) : `${quoted(column.name)} DEFAULT ${literal(empty)}`;
}

export function createTable(table: SQLiteTable): string {
  const { name, columns } = getTableConfig(table);
  return `CREATE TABLE ${quoted(name)} (${columns.map(columnText).join(', ')})`;
}

const dialect = new SQLiteAsyncDialect();
const indexed = (column: SQLiteColumn | SQL) =>
  is(column, SQL) ? dialect.sqlToQuery(column).sql : quoted(column.name);

export function indexesOf(table: SQLiteTable): { name: string; create: string }[] {
  const { name: tableName, indexes } = getTableConfig(table);
  return indexes.map(({ config: { name, columns } }) => {
    const over = columns.map((column) => indexed(column as SQLiteColumn | SQL)).join(', ');
    return {
      name,
      create: `CREATE INDEX ${quoted(name)} ON ${quoted(tableName)} (${over})`,
    };
  });
}
