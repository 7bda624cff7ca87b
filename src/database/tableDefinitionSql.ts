import { is, SQL } from 'drizzle-orm';
import {
  getTableConfig,
  SQLiteAsyncDialect,
  type SQLiteColumn,
  type SQLiteTable,
} from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValueType';
import { toSqlValue } from './columnTypes';

/**
 * Quotes the name of a table, column or index for SQL. Quotes within the name are not escaped, so
 * the name must not contain any.
 */
export const quoteName = (name: string) => `"${name}"`;

/**
 * Writes a column's default value as SQL. Quotes within a text are not escaped, so the text must
 * not contain any.
 */
export const convertDefaultValueToSql = (value: SqlValue) =>
  typeof value === 'string' ? `'${value}'` : String(value);

/** Returns the default value of a column. It is `null` for optional columns and the primary key. */
export const getColumnDefault = (column: SQLiteColumn): SqlValue =>
  column.notNull && !column.primary ? toSqlValue(column, undefined) : null;

function columnDefinition(column: SQLiteColumn) {
  const name = quoteName(column.name);
  if (column.primary) return `${name} PRIMARY KEY NOT NULL`;
  const value = getColumnDefault(column);
  return value === null ? name : `${name} DEFAULT ${convertDefaultValueToSql(value)}`;
}

export function getCreateTableSql(table: SQLiteTable): string {
  const { name, columns } = getTableConfig(table);
  return `CREATE TABLE ${quoteName(name)} (${columns.map(columnDefinition).join(', ')})`;
}

const dialect = new SQLiteAsyncDialect();
const indexedColumn = (column: SQLiteColumn | SQL) =>
  is(column, SQL) ? dialect.sqlToQuery(column).sql : quoteName(column.name);

export function getIndexDefinitions(table: SQLiteTable): { name: string; create: string }[] {
  const { name: tableName, indexes } = getTableConfig(table);
  return indexes.map(({ config: { name, columns } }) => {
    const indexed = columns.map((column) => indexedColumn(column as SQLiteColumn | SQL)).join(', ');
    return {
      name,
      create: `CREATE INDEX ${quoteName(name)} ON ${quoteName(tableName)} (${indexed})`,
    };
  });
}
