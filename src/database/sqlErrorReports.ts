import { crashReports } from '@/platform/crashReports';
import { findSqlError, SqlError } from '@/platform/sqlError';
import type { SqliteConnection } from '@/platform/sqlite';

/**
 * Returns a database connection whose statements fail with a `SqlError`, which contains their SQL.
 */
export function addSqlToErrors(connection: SqliteConnection): SqliteConnection {
  const withSql = async <Result>(
    sql: string | (() => string),
    result: Promise<Result>,
  ): Promise<Result> => {
    try {
      return await result;
    } catch (cause) {
      throw new SqlError(typeof sql === 'string' ? sql : sql(), cause);
    }
  };
  return {
    exec: (script) => withSql(script, connection.exec(script)),
    rows: (sql, parameters) => withSql(sql, connection.rows(sql, parameters)),
    records: (sql, parameters) => withSql(sql, connection.records(sql, parameters)),
    runOver: (rows, statement) =>
      withSql(() => statement('…'), connection.runOver(rows, statement)),
    close: () => connection.close(),
  };
}

/** Adds SQL errors to the crash reports and rethrows them. */
export async function reportSqlErrors<Result>(
  kind: 'read' | 'write',
  work: Promise<Result>,
): Promise<Result> {
  try {
    return await work;
  } catch (error) {
    const sqlError = findSqlError(error);
    if (sqlError) {
      sqlError.rolledBack = kind === 'write';
      crashReports.record(error);
    }
    throw error;
  }
}
