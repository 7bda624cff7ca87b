import { openDatabaseAsync, type SQLiteDatabase, type SQLiteStatement } from 'expo-sqlite';
import { databaseFiles } from './databaseFiles';
import { recent } from './recent';

export type SqlValue = string | number | null;

/** One open database file. Statements run in the order in which they are given. */
export interface SqliteConnection {
  /** Runs statements that take no parameters and give no rows. */
  exec(script: string): Promise<void>;
  /** Runs one statement; each row is the list of its column values. */
  rows(sql: string, parameters?: SqlValue[]): Promise<SqlValue[][]>;
  /** Runs one statement once for each list of parameters. */
  runEach(sql: string, parameters: SqlValue[][]): Promise<void>;
  /** Runs one statement; each row is a record by column name or alias. */
  records(sql: string, parameters?: SqlValue[]): Promise<Record<string, SqlValue>[]>;
  close(): Promise<void>;
}

export type OpenSqlite = (name: string) => Promise<SqliteConnection>;

/** Reading a statement for many rows takes the device longer than running it. */
const STATEMENTS = 50;

async function prepared<Result>(
  database: SQLiteDatabase,
  sql: string,
  use: (statement: SQLiteStatement) => Promise<Result>,
): Promise<Result> {
  const statement = await database.prepareAsync(sql);
  try {
    return await use(statement);
  } finally {
    // After a failure it fails too, and would hide why.
    await statement.finalizeAsync().catch(() => {});
  }
}

export const openSqlite: OpenSqlite = async (name) => {
  const database = await databaseFiles.claimed(() => openDatabaseAsync(name));
  for (const setting of databaseFiles.settings) await database.execAsync(`PRAGMA ${setting}`);
  const statements = recent(
    STATEMENTS,
    (sql) => database.prepareAsync(sql),
    (statement) => void statement.then((it) => it.finalizeAsync()).catch(() => {}),
  );
  return {
    exec: (script) => database.execAsync(script),
    rows: (sql, parameters = []) =>
      prepared(database, sql, async (statement) => {
        const result =
          await statement.executeForRawResultAsync<Record<string, SqlValue>>(parameters);
        return result.getAllAsync();
      }),
    async runEach(sql, parameters) {
      const statement = await statements.get(sql).catch((error) => {
        // The next save tries again.
        statements.forget(sql);
        throw error;
      });
      for (const values of parameters) await statement.executeAsync(values);
    },
    records: (sql, parameters = []) => database.getAllAsync(sql, parameters),
    close() {
      statements.clear();
      return database.closeAsync();
    },
  };
};
