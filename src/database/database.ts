import { openSqlite, type SqliteConnection, type SqlValue } from '@/platform/sqlite';
import { prepareSchema } from './migrate';
import { tables } from './schema';
import { queries, type Reader, transaction, type Writer } from './transaction';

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
let lastWrite: Promise<unknown> = Promise.resolve();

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

/**
 * The phone's own memory of the ranch. While it is not open every call fails, so nothing can seem
 * saved that is not.
 */
export const database = {
  read: queries(async (text, values) => (await connection).rows(text, values)) as Reader,

  /** May be called again after a failure. */
  open(options: OpenOptions = {}): Promise<void> {
    const closed = database.close().catch(() => {});
    connection = closed.then(() => open(options));
    return connection.then(() => undefined);
  },

  /** Lets the writes that were asked for end first. */
  async close(): Promise<void> {
    const closing = connection;
    connection = notOpened();
    await lastWrite;
    await (await closing).close();
  },

  /**
   * All or nothing: a failure undoes what was written and reaches the caller. Writes wait for each
   * other, so a helper that is meant to run inside one takes the `writer` and never opens another.
   */
  write<Result>(work: (writer: Writer) => Promise<Result>): Promise<Result> {
    const opened = connection;
    const turn = lastWrite.then(async () => transaction(await opened, work));
    lastWrite = turn.catch(() => {});
    return turn;
  },

  /** Rows of a statement that Drizzle has no words for. Values are bound, never spliced. */
  async records<Row = Record<string, SqlValue>>(
    text: string,
    ...values: SqlValue[]
  ): Promise<Row[]> {
    return (await (await connection).records(text, values)) as Row[];
  },

  /** Empties every table for the next person at this phone. */
  clear: () =>
    database.write(async (writer) => {
      for (const table of tables.values()) await writer.delete(table);
    }),
};
