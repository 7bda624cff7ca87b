import { drizzle, type SqliteRemoteDatabase } from 'drizzle-orm/sqlite-proxy';
import { openSqlite, type SqliteConnection, type SqlValue } from '@/platform/sqlite';
import { prepareSchema } from './migrate';
import { tables } from './schema';

const NAME = 'my_database';

/** Reading needs no transaction and may run between writes. */
export type Reader = Pick<
  SqliteRemoteDatabase,
  'select' | 'selectDistinct' | 'with' | '$with' | '$count'
>;
/** What a write transaction may do. */
export type Writer = SqliteRemoteDatabase & {
  /** One statement as it stands: many rows at once cost too much as Drizzle's objects. */
  execute(text: string, values: SqlValue[]): Promise<void>;
};

interface OpenOptions {
  /** Called once after an older database has been brought up to date. */
  onMigrated?: () => void;
}

const notOpened = () => Promise.reject(new Error('The database has not been opened'));

let connection: Promise<SqliteConnection> = notOpened();
connection.catch(() => {});
let lastWrite: Promise<unknown> = Promise.resolve();

const queries = drizzle(async (text, parameters, method) => {
  const rows = await (await connection).rows(text, parameters as SqlValue[]);
  // One row is handed over as it is, and none as nothing at all.
  return { rows: method === 'get' ? (rows[0] as SqlValue[]) : rows };
});

const writer: Writer = Object.assign(queries, {
  async execute(text: string, values: SqlValue[]) {
    await (await connection).rows(text, values);
  },
});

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

async function transaction<Result>(work: (writer: Writer) => Promise<Result>): Promise<Result> {
  const { rows } = await connection;
  await rows('BEGIN IMMEDIATE');
  try {
    const result = await work(writer);
    await rows('COMMIT');
    return result;
  } catch (error) {
    await rows('ROLLBACK');
    throw error;
  }
}

/**
 * The phone's own memory of the ranch. Until `open` has succeeded every call fails, so nothing
 * can seem saved that is not.
 */
export const database = {
  read: queries as Reader,

  open(options: OpenOptions = {}): Promise<void> {
    connection = open(options);
    return connection.then(() => undefined);
  },

  async close(): Promise<void> {
    const closing = connection;
    connection = notOpened();
    connection.catch(() => {});
    await (await closing).close();
  },

  /**
   * All or nothing: a failure undoes what was written and reaches the caller. Writes wait for each
   * other, so a helper that is meant to run inside one takes the `writer` and never opens another.
   */
  write<Result>(work: (writer: Writer) => Promise<Result>): Promise<Result> {
    const turn = lastWrite.then(() => transaction(work));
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
