import { drizzle, type SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';
import type { SqliteConnection } from '@/platform/sqlite';
import type { SqlValue } from '@/platform/sqlValueType';

export type Reader = Pick<
  SqliteRemoteDatabase,
  'select' | 'selectDistinct' | 'with' | '$with' | '$count'
> & {
  /** Runs one SQL statement; each row is an array of column values. */
  rows: SqliteConnection['rows'];
};

export type Writer = Omit<SqliteRemoteDatabase, 'transaction' | 'batch'> &
  Reader & {
    /** Runs one SQL statement for many rows. Drizzle's query builder is too slow for this. */
    runOver: SqliteConnection['runOver'];
  };

export function createDrizzleClient(rows: SqliteConnection['rows']) {
  const client = drizzle(async (text, parameters, method) => {
    const found = await rows(text, parameters as SqlValue[]);
    // For its method `get`, Drizzle expects a single row, or `undefined` if there is none.
    return { rows: method === 'get' ? (found[0] as SqlValue[]) : found };
  });
  return Object.assign(client, { rows });
}

/**
 * Runs `work` in a transaction. Commits when `work` and all statements that it started have ended,
 * including those that it did not await. Later statements are rejected, because they would run
 * outside the transaction.
 */
export async function runTransaction<Result>(
  connection: SqliteConnection,
  work: (writer: Writer, statements: Omit<SqliteConnection, 'close'>) => Promise<Result>,
): Promise<Result> {
  await connection.exec('BEGIN IMMEDIATE');
  const started: Promise<unknown>[] = [];
  let hasEnded = false;
  const tracked =
    <Given extends unknown[], Answer>(statement: (...given: Given) => Promise<Answer>) =>
    async (...given: Given) => {
      if (hasEnded) throw new Error('This write has already ended');
      const running = statement(...given);
      started.push(running);
      return running;
    };
  const statements = {
    exec: tracked(connection.exec),
    rows: tracked(connection.rows),
    runOver: tracked(connection.runOver),
    records: tracked(connection.records),
  };
  const writer = Object.assign(createDrizzleClient(statements.rows), {
    runOver: statements.runOver,
  });

  try {
    const result = await work(writer, statements);
    for (let finished = 0; finished < started.length; ) {
      finished = started.length;
      await Promise.all(started);
    }
    hasEnded = true;
    await connection.exec('COMMIT');
    return result;
  } catch (error) {
    hasEnded = true;
    // Waits for statements that are still running. Otherwise, they would take effect after the
    // rollback.
    await Promise.allSettled(started);
    // After some errors, such as a full disk, SQLite has already rolled back the transaction. A
    // second ROLLBACK then fails, which can be ignored.
    await connection.exec('ROLLBACK').catch(() => {});
    throw error;
  }
}
