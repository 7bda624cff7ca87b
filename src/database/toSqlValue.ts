import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValue';

/** The stored form of a value; what is missing becomes the column's empty value, or none. */
export function toSqlValue(column: SQLiteColumn, value: unknown): SqlValue {
  const given = value ?? column.defaultFn?.();
  return given === undefined ? null : (column.mapToDriverValue(given) as SqlValue);
}
