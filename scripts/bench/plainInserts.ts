import { getTableColumns, getTableName } from 'drizzle-orm';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import { toSqlValue } from '@/database/toSqlValue';
import { hardware } from '../../tests/helpers/hardware';

/** Plain inserts of rows whose stored values are ready, in one transaction or in several. */
export function plainInserts(
  tables: [SQLiteTable, object[]][],
  rowsAtOnce = Number.POSITIVE_INFINITY,
): () => void {
  const file = hardware.database('my_database');
  const inserts = tables.map(([table, rows]) => {
    const columns = Object.entries(getTableColumns(table));
    const places = columns.map(() => '?').join(',');
    return {
      text: `INSERT INTO "${getTableName(table)}" VALUES (${places})`,
      values: rows.map((row) =>
        columns.map(([name, column]) => toSqlValue(column, row[name as keyof typeof row])),
      ),
    };
  });
  return () => {
    let stored = 0;
    file.exec('BEGIN');
    for (const { text, values } of inserts) {
      const statement = file.prepare(text);
      for (const row of values) {
        statement.run(...row);
        stored += 1;
        if (stored % rowsAtOnce === 0) file.exec('COMMIT; BEGIN');
      }
    }
    file.exec('COMMIT');
  };
}
