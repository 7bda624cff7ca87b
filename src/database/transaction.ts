import { drizzle, type SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';
import type { SqliteConnection, SqlValue } from '@/platform/sqlite';

/** Reading needs no transaction and may run between writes. */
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
    /** One statement, once for each list of values: many rows cost too much as Drizzle's objects. */
    executeEach(text: string, values: SqlValue[][]): Promise<void>;
  };

/** Drizzle's words for whatever runs the statements. */
export function queries(rows: SqliteConnection['rows']) {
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
  { exec, rows, runEach }: SqliteConnection,
  work: (writer: Writer) => Promise<Result>,
): Promise<Result> {
  const begun: Promise<unknown>[] = [];
  let ended = false;
  const within =
    <Given extends unknown[], Answer>(run: (...given: Given) => Promise<Answer>) =>
    async (...given: Given) => {
      if (ended) throw new Error('This write has already ended');
      const running = run(...given);
      begun.push(running);
      return running;
    };
  const writer = Object.assign(queries(within(rows)), { executeEach: within(runEach) });
  await exec('BEGIN IMMEDIATE');
  try {
    const result = await work(writer);
    for (let finished = 0; finished < begun.length; ) {
      finished = begun.length;
      await Promise.all(begun);
    }
    ended = true;
    await exec('COMMIT');
    return result;
  } catch (error) {
    ended = true;
    // After a full disk, for one, SQLite has already rolled back and refuses to do it again.
    await exec('ROLLBACK').catch(() => {});
    throw error;
  }
}
