import { getTableConfig, type SQLiteColumn, type SQLiteTable } from 'drizzle-orm/sqlite-core';
import { encode } from './encode';

const quoted = (name: string) => `"${name}"`;
const literal = (value: unknown) => (typeof value === 'string' ? `'${value}'` : String(value));

/** Columns have no SQL type; what is not optional defaults to its empty value. */
function columnText(column: SQLiteColumn) {
  if (column.primary) return `${quoted(column.name)} PRIMARY KEY NOT NULL`;
  return column.notNull
    ? `${quoted(column.name)} DEFAULT ${literal(encode(column, undefined))}`
    : quoted(column.name);
}

export function createTable(table: SQLiteTable): string[] {
  const { name, columns, indexes } = getTableConfig(table);
  return [
    `CREATE TABLE ${quoted(name)} (${columns.map(columnText).join(', ')})`,
    ...indexes.map(({ config }) => {
      const over = config.columns.map((column) => quoted((column as SQLiteColumn).name));
      return `CREATE INDEX ${quoted(config.name)} ON ${quoted(name)} (${over.join(', ')})`;
    }),
  ];
}

export const addColumn = (table: SQLiteTable, column: SQLiteColumn) =>
  `ALTER TABLE ${quoted(getTableConfig(table).name)} ADD COLUMN ${columnText(column)}`;
