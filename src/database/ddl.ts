import { is, SQL } from 'drizzle-orm';
import {
  getTableConfig,
  SQLiteAsyncDialect,
  type SQLiteColumn,
  type SQLiteTable,
} from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValue';
import { toSqlValue } from './toSqlValue';

/** For names of our own, never for one from outside. */
export const quoteName = (name: string) => `"${name}"`;

export const sqlLiteral = (value: SqlValue) =>
  typeof value === 'string' ? `'${value}'` : String(value);

/** What a column holds when nobody has written it; nothing for an optional one. */
export const columnDefault = (column: SQLiteColumn): SqlValue =>
  column.notNull && !column.primary ? toSqlValue(column, undefined) : null;

/** Columns have no SQL type. */
function columnText(column: SQLiteColumn) {
  if (column.primary) return `${quoteName(column.name)} PRIMARY KEY NOT NULL`;
  const empty = columnDefault(column);
  return empty === null
    ? quoteName(column.name)
    : `${quoteName(column.name)} DEFAULT ${sqlLiteral(empty)}`;
}

export function createTable(table: SQLiteTable): string {
  const { name, columns } = getTableConfig(table);
  return `CREATE TABLE ${quoteName(name)} (${columns.map(columnText).join(', ')})`;
}

const dialect = new SQLiteAsyncDialect();
const indexed = (column: SQLiteColumn | SQL) =>
  is(column, SQL) ? dialect.sqlToQuery(column).sql : quoteName(column.name);

export function indexDefinitions(table: SQLiteTable): { name: string; create: string }[] {
  const { name: tableName, indexes } = getTableConfig(table);
  return indexes.map(({ config: { name, columns } }) => {
    const over = columns.map((column) => indexed(column as SQLiteColumn | SQL)).join(', ');
    return {
      name,
      create: `CREATE INDEX ${quoteName(name)} ON ${quoteName(tableName)} (${over})`,
    };
  });
}
