import { crashReports } from '@/platform/crashReports';
import { findSqlError, SqlError } from '@/platform/sqlError';
import type { SqliteConnection } from '@/platform/sqlite';

/** A connection whose failures name the statement that failed. */
export function addSqlToErrors(connection: SqliteConnection): SqliteConnection {
  const named = async <Answer>(
    sql: string | (() => string),
    answer: Promise<Answer>,
  ): Promise<Answer> => {
    try {
      return await answer;
    } catch (cause) {
      throw new SqlError(typeof sql === 'string' ? sql : sql(), cause);
    }
  };
  return {
    exec: (script) => named(script, connection.exec(script)),
    rows: (sql, parameters) => named(sql, connection.rows(sql, parameters)),
    records: (sql, parameters) => named(sql, connection.records(sql, parameters)),
    runOver: (rows, statement) => named(() => statement('…'), connection.runOver(rows, statement)),
    close: () => connection.close(),
  };
}

/** People are told in words what has failed; the statement goes to the makers. */
export async function reportSqlErrors<Result>(
  kind: 'read' | 'write',
  work: Promise<Result>,
): Promise<Result> {
  try {
    return await work;
  } catch (failure) {
    const cause = findSqlError(failure);
    if (cause) {
      cause.rolledBack = kind === 'write';
      crashReports.record(failure);
    }
    throw failure;
  }
}
