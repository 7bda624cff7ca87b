import { drizzle, type SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';
import type { SqliteConnection } from '@/platform/sqlite';
import type { SqlValue } from '@/platform/sqlValue';

/** Reading needs no transaction. */
export type Reader = Pick<
  SqliteRemoteDatabase,
  'select' | 'selectDistinct' | 'with' | '$with' | '$count'
> & {
  /** A statement as it stands; each row is the list of its column values. */
  rows: SqliteConnection['rows'];
};

/** What a write transaction may do. */
export type Writer = Omit<SqliteRemoteDatabase, 'transaction' | 'batch'> &
  Reader & {
    /** Many rows cost too much as Drizzle's objects. */
    runOver: SqliteConnection['runOver'];
  };

/** Drizzle's words for whatever runs the statements. */
export function createDrizzle(rows: SqliteConnection['rows']) {
  const drizzled = drizzle(async (text, parameters, method) => {
    const found = await rows(text, parameters as SqlValue[]);
    // One row is handed over as it is, and none as nothing at all.
    return { rows: method === 'get' ? (found[0] as SqlValue[]) : found };
  });
  return Object.assign(drizzled, { rows });
}

/**
 * All or nothing. What the work has begun belongs to it, whether it was awaited or not; what comes
 * after its end is refused, since it would be stored on its own.
 */
export async function transaction<Result>(
  connection: SqliteConnection,
  work: (writer: Writer, own: Omit<SqliteConnection, 'close'>) => Promise<Result>,
): Promise<Result> {
  await connection.exec('BEGIN IMMEDIATE');
  const begun: Promise<unknown>[] = [];
  let hasEnded = false;
  const within =
    <Given extends unknown[], Answer>(statement: (...given: Given) => Promise<Answer>) =>
    async (...given: Given) => {
      if (hasEnded) throw new Error('This write has already ended');
      const running = statement(...given);
      begun.push(running);
      return running;
    };
  const own = {
    exec: within(connection.exec),
    rows: within(connection.rows),
    runOver: within(connection.runOver),
    records: within(connection.records),
  };
  const writer = Object.assign(createDrizzle(own.rows), { runOver: own.runOver });

  try {
    const result = await work(writer, own);
    for (let finished = 0; finished < begun.length; ) {
      finished = begun.length;
      await Promise.all(begun);
    }
    hasEnded = true;
    await connection.exec('COMMIT');
    return result;
  } catch (error) {
    hasEnded = true;
    // What still runs would be stored after all.
    await Promise.allSettled(begun);
    // After a full disk, for one, SQLite has already rolled back and refuses to do it again.
    await connection.exec('ROLLBACK').catch(() => {});
    throw error;
  }
}
