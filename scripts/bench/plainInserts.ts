import { getTableColumns, getTableName } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import { toSqlValue } from '@/database/columnTypes';
import { hardware } from '../../tests/helpers/simulatedPhoneHardware';

/**
 * Returns a function that inserts rows with plain SQL statements, as a baseline for comparisons.
 * `rowsPerTransaction` is the number of rows in one transaction.
 */
export function createPlainInsert(
  tables: [SQLiteTable, object[]][],
  rowsPerTransaction = Number.POSITIVE_INFINITY,
): () => void {
  const databaseFile = hardware.database('my_database');
  const inserts = tables.map(([table, rows]) => {
    const columns = Object.entries(getTableColumns(table));
    const placeholders = columns.map(() => '?').join(',');
    return {
      text: `INSERT INTO "${getTableName(table)}" VALUES (${placeholders})`,
      values: rows.map((row) =>
        columns.map(([name, column]) => toSqlValue(column, row[name as keyof typeof row])),
      ),
    };
  });
  return () => {
    let stored = 0;
    databaseFile.exec('BEGIN');
    for (const { text, values } of inserts) {
      const statement = databaseFile.prepare(text);
      for (const row of values) {
        statement.run(...row);
        stored += 1;
        if (stored % rowsPerTransaction === 0) databaseFile.exec('COMMIT; BEGIN');
      }
    }
    databaseFile.exec('COMMIT');
  };
}
