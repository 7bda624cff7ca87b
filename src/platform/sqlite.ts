import { openDatabaseAsync } from 'expo-sqlite';
import { databaseFiles } from './databaseFiles';
import { preparedStatements } from './preparedStatements';
import { rowsAsJson } from './rowsAsJson';
import type { SqlValue } from './sqlValue';

/** One open database file. Statements run in the order in which they are given. */
export interface SqliteConnection {
  /** Runs statements that take no parameters and give no rows. */
  exec(script: string): Promise<void>;
  /** Runs one statement; each row is the list of its column values. */
  rows(sql: string, parameters?: SqlValue[]): Promise<SqlValue[][]>;
  /** Runs one statement; each row is a record by column name or alias. */
  records(sql: string, parameters?: SqlValue[]): Promise<Record<string, SqlValue>[]>;
  /**
   * Runs one statement for many rows of values, in which `given` stands for a select of them. Its
   * columns are column1, column2 and so on.
   */
  runOver(rows: SqlValue[][], statement: (given: string) => string): Promise<void>;
  close(): Promise<void>;
}

export type OpenSqlite = (name: string) => Promise<SqliteConnection>;

export const openSqlite: OpenSqlite = async (name) => {
  const database = await databaseFiles.openExclusively(() => openDatabaseAsync(name));
  for (const setting of databaseFiles.pragmas) await database.execAsync(`PRAGMA ${setting}`);
  const statements = preparedStatements(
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
      const { text, select } = rowsAsJson(rows);
      await statements.use(statement(select), (ready) => ready.executeAsync([text]));
    },
    close() {
      statements.clear();
      return database.closeAsync();
    },
  };
};
