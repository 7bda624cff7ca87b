import { openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite';

export type SqlValue = string | number | null;

/** One open database file. Statements run in the order in which they are given. */
export interface SqliteConnection {
  /** Runs one statement; each row is the list of its column values. */
  rows(sql: string, parameters?: SqlValue[]): Promise<SqlValue[][]>;
  /** Runs one statement; each row is a record by column name or alias. */
  records(sql: string, parameters?: SqlValue[]): Promise<Record<string, SqlValue>[]>;
  close(): Promise<void>;
}

export type OpenSqlite = (name: string) => Promise<SqliteConnection>;

async function rows(database: SQLiteDatabase, sql: string, parameters: SqlValue[]) {
  const statement = await database.prepareAsync(sql);
  try {
    const result = await statement.executeForRawResultAsync<Record<string, SqlValue>>(parameters);
    return await result.getAllAsync();
  } finally {
    await statement.finalizeAsync();
  }
}

export const openSqlite: OpenSqlite = async (name) => {
  const database = await openDatabaseAsync(name);
  return {
    rows: (sql, parameters = []) => rows(database, sql, parameters),
    records: (sql, parameters = []) => database.getAllAsync(sql, parameters),
    close: () => database.closeAsync(),
  };
};
