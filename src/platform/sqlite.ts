import { openDatabaseAsync } from 'expo-sqlite';
import { databaseLockAndPragmas } from './databaseLockAndPragmas';
import { convertRowsToJson } from './jsonForBulkInsert';
import type { SqlValue } from './sqlValueType';
import { createStatementCache } from './statementCache';

/**
 * An open SQLite database. Phones run SQL statements in any order if one starts before another has
 * ended.
 */
export interface SqliteConnection {
  /** Runs one or more SQL statements that have no parameters and return no rows. */
  exec(script: string): Promise<void>;
  /** Runs an SQL statement and returns each row as a list of values. */
  rows(sql: string, parameters?: SqlValue[]): Promise<SqlValue[][]>;
  /** Runs an SQL statement and returns each row as an object whose keys are the column names. */
  records(sql: string, parameters?: SqlValue[]): Promise<Record<string, SqlValue>[]>;
  /**
   * Runs one SQL statement for many rows of values, for example to insert them. The function
   * `statement` returns this SQL statement. Its argument is a SELECT statement that reads the given
   * rows, with the columns column1, column2 and so on.
   */
  runOver(rows: SqlValue[][], statement: (select: string) => string): Promise<void>;
  close(): Promise<void>;
}

export type OpenSqlite = (name: string) => Promise<SqliteConnection>;

export const openSqlite: OpenSqlite = async (name) => {
  const database = await databaseLockAndPragmas.openExclusively(() => openDatabaseAsync(name));
  for (const setting of databaseLockAndPragmas.pragmas)
    await database.execAsync(`PRAGMA ${setting}`);
  const statements = createStatementCache(
    (sql) => database.prepareAsync(sql),
    (statement) => statement.finalizeAsync(),
  );
  return {
    exec: (script) => database.execAsync(script),
    rows: (sql, parameters = []) =>
      statements.use(sql, async (statement) => {
        const result =
          await statement.executeForRawResultAsync<Record<string, SqlValue>>(parameters);
        return result.getAllAsync();
      }),
    records: (sql, parameters = []) =>
      statements.use(sql, async (statement) => {
        const result = await statement.executeAsync<Record<string, SqlValue>>(parameters);
        return result.getAllAsync();
      }),
    async runOver(rows, statement) {
      if (rows.length === 0) return;
      const { text, select } = convertRowsToJson(rows);
      await statements.use(statement(select), (prepared) => prepared.executeAsync([text]));
    },
    close() {
      statements.clear();
      return database.closeAsync();
    },
  };
};
