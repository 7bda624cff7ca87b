import { openSqlite, type SqliteConnection } from '@/platform/sqlite';
import type { SqlValue } from '@/platform/sqlValue';
import { checkpointWal } from './checkpoint';
import { migrate } from './migrate';
import { readWriteLock } from './readWriteLock';
import { tables } from './schema';
import { addSqlToErrors, reportSqlErrors } from './sqlErrors';
import { createDrizzle, type Reader, transaction, type Writer } from './transaction';
import { markForVacuum, vacuumIfMarked } from './vacuum';

export type { Reader, Writer } from './transaction';

const NAME = 'my_database';

interface OpenOptions {
  /** Called once after an older database has been brought up to date. */
  onMigrated?: () => void;
}

const notOpened = () => {
  const refusal = Promise.reject(new Error('The database is not open'));
  refusal.catch(() => {});
  return refusal;
};

let connection: Promise<SqliteConnection> = notOpened();
let changes = 0;
let timesEmptied = 0;
const { read, write } = readWriteLock();

async function open({ onMigrated }: OpenOptions): Promise<SqliteConnection> {
  const opened = addSqlToErrors(await openSqlite(NAME));
  try {
    // What it would do by itself is left to `emptyLog`.
    await opened.exec('PRAGMA wal_autocheckpoint = 0');
    if (await migrate(opened)) onMigrated?.();
    await vacuumIfMarked(opened).catch(console.warn);
  } catch (error) {
    await opened.close();
    throw error;
  }
  return opened;
}

function look<Result>(at: (opened: SqliteConnection) => Promise<Result>): Promise<Result> {
  const opened = connection;
  return reportSqlErrors(
    'read',
    read(async () => at(await opened)),
  );
}

/** Nobody who has written waits for it. */
const tidyUp = (opened: Promise<SqliteConnection>) =>
  write(async () => {
    if (opened === connection) await checkpointWal(await opened);
  }).catch((error) => console.warn('The log of the database stays as it is', error));

/**
 * The phone's own memory of the ranch. While it is not open every call fails, so nothing can seem
 * saved that is not.
 */
export const database = {
  /** Sees what has been saved, and nothing of a write that is under way. */
  read: createDrizzle((text, values) => look((opened) => opened.rows(text, values))) as Reader,

  /** May be called again after a failure. */
  open(options: OpenOptions = {}): Promise<void> {
    const closed = database.close().catch(() => {});
    connection = closed.then(() => open(options));
    return connection.then(() => undefined);
  },

  /** Lets everything that was asked for end first. */
  async close(): Promise<void> {
    const closing = connection;
    connection = notOpened();
    await write(async () => (await closing).close());
  },

  /**
   * All or nothing: a failure undoes what was written and reaches the caller. Everybody waits for a
   * write to end, so what runs inside one uses its `writer` for reading too: it would wait for itself.
   */
  write<Result>(work: (writer: Writer) => Promise<Result>): Promise<Result> {
    const opened = connection;
    const emptied = timesEmptied;
    const written = write(async () => {
      if (emptied !== timesEmptied) throw new Error('This write belongs to a user who has left');
      const result = await transaction(await opened, work);
      changes += 1;
      void tidyUp(opened);
      return result;
    });
    return reportSqlErrors('write', written);
  },

  /** Grows with every write: as long as it stands still, what was read before is still true. */
  writeCount: () => changes,

  /** Rows of a statement that Drizzle has no words for. Values are bound, never spliced. */
  records: <Row = Record<string, SqlValue>>(text: string, ...values: SqlValue[]) =>
    look((opened) => opened.records(text, values)) as Promise<Row[]>,

  /**
   * Empties every table for the next person at this phone, and the files of what stood there. All rows
   * go or none; once they are gone, the files can wait for the next opening. Given an earlier result of
   * `changes`, it deletes nothing and returns false if anything has been written since.
   */
  clear(seen?: number): Promise<boolean> {
    const opened = connection;
    const cleared = write(async () => {
      if (seen !== undefined && seen !== changes) return false;
      const at = await opened;
      await transaction(at, async (writer, own) => {
        for (const table of tables.values()) await writer.delete(table);
        await markForVacuum(own);
      });
      changes += 1;
      timesEmptied += 1;
      await vacuumIfMarked(at).catch(console.warn);
      return true;
    });
    return reportSqlErrors('write', cleared);
  },
};
