import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValueType';

/**
 * Converts a value for SQLite. A missing value becomes the default value of the column, or `null`
 * if there is none.
 */
export function toSqlValue(column: SQLiteColumn, value: unknown): SqlValue {
  const given = value ?? column.defaultFn?.();
  return given === undefined ? null : (column.mapToDriverValue(given) as SqlValue);
}
