import { openSqlite, type SqliteConnection, type SqlValue } from '@/platform/sqlite';
import { prepareSchema } from './migrate';
import { tables } from './schema';
import { notFromWithin } from './standstill';
import { queries, type Reader, transaction, type Writer } from './transaction';
import { turns } from './turns';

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
const { read, write } = turns();

async function open({ onMigrated }: OpenOptions): Promise<SqliteConnection> {
  const opened = await openSqlite(NAME);
  try {
    if (await prepareSchema(opened)) onMigrated?.();
  } catch (error) {
    await opened.close();
    throw error;
  }
  return opened;
}

function look<Result>(at: (opened: SqliteConnection) => Promise<Result>): Promise<Result> {
  const opened = connection;
  const check = notFromWithin();
  return read(async () => {
    check();
    return at(await opened);
  });
}

/**
 * The phone's own memory of the ranch. While it is not open every call fails, so nothing can seem
 * saved that is not.
 */
export const database = {
  /** Sees what has been saved, and nothing of a write that is under way. */
  read: queries((text, values) => look((opened) => opened.rows(text, values))) as Reader,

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
   * write to end, so what runs inside one uses its `writer` for reading too, and waits for nothing
   * else: the write would fail.
   */
  write<Result>(work: (writer: Writer) => Promise<Result>): Promise<Result> {
    const opened = connection;
    const check = notFromWithin();
    return write(async () => {
      check();
      const result = await transaction(await opened, work);
      changes += 1;
      return result;
    });
  },

  /** Grows with every write: as long as it stands still, what was read before is still true. */
  changes: () => changes,

  /** Rows of a statement that Drizzle has no words for. Values are bound, never spliced. */
  records: <Row = Record<string, SqlValue>>(text: string, ...values: SqlValue[]) =>
    look((opened) => opened.records(text, values)) as Promise<Row[]>,

  /** Empties every table for the next person at this phone, and the files of what stood there. */
  clear(): Promise<void> {
    const opened = connection;
    const check = notFromWithin();
    return write(async () => {
      check();
      await transaction(await opened, async (writer) => {
        for (const table of tables.values()) await writer.delete(table);
      });
      changes += 1;
      const { exec } = await opened;
      await exec('VACUUM');
      await exec('PRAGMA wal_checkpoint(TRUNCATE)');
    });
  },
};
