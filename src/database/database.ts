import { openSqlite, type SqliteConnection } from '@/platform/sqlite';
import type { SqlValue } from '@/platform/sqlValueType';
import { migrate } from './migrate';
import { createReadWriteLock } from './readWriteLock';
import { tables } from './schema';
import { addSqlToErrors, reportSqlErrors } from './sqlErrorReports';
import { createDrizzleClient, type Reader, runTransaction, type Writer } from './transaction';
import { checkpointWal, markForVacuum, vacuumIfMarked } from './vacuumAndCheckpoint';

export type { Reader, Writer } from './transaction';

const NAME = 'my_database';

interface OpenOptions {
  /** Called after the database of an older app version was upgraded. */
  onMigrated?: () => void;
}

const notOpen = () => {
  const rejected = Promise.reject(new Error('The database is not open'));
  rejected.catch(() => {});
  return rejected;
};

let connection: Promise<SqliteConnection> = notOpen();
let writeCount = 0;
let clearCount = 0;
const lock = createReadWriteLock();

async function open({ onMigrated }: OpenOptions): Promise<SqliteConnection> {
  const opened = addSqlToErrors(await openSqlite(NAME));
  try {
    // Turns off SQLite's automatic checkpoints, which `checkpointWal` replaces.
    await opened.exec('PRAGMA wal_autocheckpoint = 0');
    if (await migrate(opened)) onMigrated?.();
    await vacuumIfMarked(opened).catch(console.warn);
  } catch (error) {
    await opened.close();
    throw error;
  }
  return opened;
}

function read<Result>(query: (opened: SqliteConnection) => Promise<Result>): Promise<Result> {
  const opened = connection;
  return reportSqlErrors(
    'read',
    lock.read(async () => query(await opened)),
  );
}

const scheduleCheckpoint = (opened: Promise<SqliteConnection>) =>
  lock
    .write(async () => {
      if (opened === connection) await checkpointWal(await opened);
    })
    .catch((error) => console.warn('The WAL checkpoint failed', error));

/** The local SQLite database. While the database is closed, every call is rejected. */
export const database = {
  /**
   * Runs a query. The query waits for all writes that were requested before it, so it never returns
   * uncommitted data.
   */
  read: createDrizzleClient((text, values) =>
    read((opened) => opened.rows(text, values)),
  ) as Reader,

  /** Opens the database, or reopens it after `close`. Can be called again if opening has failed. */
  open(options: OpenOptions = {}): Promise<void> {
    const closed = database.close().catch(() => {});
    connection = closed.then(() => open(options));
    return connection.then(() => undefined);
  },

  /** Closes the database after all reads and writes that were requested earlier have ended. */
  async close(): Promise<void> {
    const closing = connection;
    connection = notOpen();
    await lock.write(async () => (await closing).close());
  },

  /**
   * Runs `work` in a transaction, which is rolled back if `work` fails. Inside `work`, use `writer`
   * for reading too: awaiting `database.read` or another `database.write` there would be a
   * deadlock.
   */
  write<Result>(work: (writer: Writer) => Promise<Result>): Promise<Result> {
    const opened = connection;
    const clearCountBefore = clearCount;
    const result = lock.write(async () => {
      if (clearCountBefore !== clearCount) {
        throw new Error('The database was cleared before this write could start');
      }
      const written = await runTransaction(await opened, work);
      writeCount += 1;
      void scheduleCheckpoint(opened);
      return written;
    });
    return reportSqlErrors('write', result);
  },

  /**
   * The number of writes since the app was started. While it stays the same, data that was read
   * earlier is still up to date.
   */
  writeCount: () => writeCount,

  /** Runs SQL that Drizzle can't express. `values` are bound to the `?` in `text`. */
  records: <Row = Record<string, SqlValue>>(text: string, ...values: SqlValue[]) =>
    read((opened) => opened.records(text, values)) as Promise<Row[]>,

  /**
   * Deletes all rows, for example before another user signs in, and then removes their content from
   * the database files. If removing the content fails, the next `open` tries again. With
   * `expectedWriteCount`, deletes nothing and returns false if `writeCount` has changed since.
   */
  clear(expectedWriteCount?: number): Promise<boolean> {
    const opened = connection;
    const cleared = lock.write(async () => {
      if (expectedWriteCount !== undefined && expectedWriteCount !== writeCount) return false;
      const current = await opened;
      await runTransaction(current, async (writer, statements) => {
        for (const table of tables.values()) await writer.delete(table);
        await markForVacuum(statements);
      });
      writeCount += 1;
      clearCount += 1;
      await vacuumIfMarked(current).catch(console.warn);
      return true;
    });
    return reportSqlErrors('write', cleared);
  },
};
