import process from 'node:process';
import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import { isIos, makeFolder, state, writeToPhoneLog } from '../device/phoneState';
import { defineNativeModule, SharedObject } from './expoModuleClasses';
import { NativeError, runAfterRandomDelay } from './runAfterRandomDelay';

type Row = unknown[];

const closedError = () =>
  new NativeError('ERR_ACCESS_CLOSED_RESOURCE', 'Access to closed resource');

/** A database connection. Opening the same file again uses the same connection. */
interface Connection {
  database?: DatabaseSync;
  counts: StatementSync;
  users: number;
}

const connections = new Map<string, Connection>();

function connect(path: string): Connection {
  const existing = connections.get(path);
  if (existing) {
    existing.users += 1;
    return existing;
  }
  const database = new DatabaseSync(path, { enableForeignKeyConstraints: false });
  // Makes the tests faster, because SQLite no longer waits until the disk has written the data.
  database.exec('PRAGMA synchronous = OFF');
  const counts = database.prepare(
    'SELECT changes() AS changes, last_insert_rowid() AS lastInsertRowId',
  );
  const connection = { database, counts, users: 1 };
  connections.set(path, connection);
  return connection;
}

class NativeDatabase extends SharedObject {
  readonly #connection: Connection;

  constructor(readonly databasePath: string) {
    super();
    this.#connection = connect(databasePath);
  }

  get open(): DatabaseSync {
    if (!this.#connection.database) throw closedError();
    return this.#connection.database;
  }
  counts = () => ({ ...this.#connection.counts.get() });

  initAsync = () => runAfterRandomDelay(() => void this.open);
  isInTransactionAsync = () => runAfterRandomDelay(() => this.open.isTransaction);
  execAsync = (source: string) =>
    runAfterRandomDelay(() => {
      // If the disk is full, SQLite rolls back the transaction by itself.
      if (state.isFull && source === 'COMMIT') {
        this.open.exec('ROLLBACK');
        throw new Error('Error code 13: database or disk is full');
      }
      this.open.exec(source);
      killAtStatement(source);
    });
  prepareAsync = (statement: NativeStatement, source: string) =>
    runAfterRandomDelay(() => statement.prepare(this.open, source));
  closeAsync = () =>
    runAfterRandomDelay(() => {
      this.open;
      this.#connection.users -= 1;
      if (this.#connection.users > 0) return;
      connections.delete(this.databasePath);
      this.open.close();
      this.#connection.database = undefined;
    });
}

/** Kills the app if the statement matches `state.killAtStatement`. */
function killAtStatement(source: string) {
  if (!state.killAtStatement?.test(source)) return;
  writeToPhoneLog(`killed at ${source.slice(0, 200)}`);
  process.kill(process.pid, 'SIGKILL');
}

/**
 * Android stores whole numbers as INTEGER, so they are converted to BigInt. iOS stores all numbers as
 * REAL, as Node.js does.
 */
const toSqliteValue = (value: unknown) =>
  typeof value === 'boolean' || (!isIos && Number.isInteger(value))
    ? BigInt(value as number)
    : value;

class NativeStatement extends SharedObject {
  #statement?: StatementSync;
  #source = '';
  #rows: Iterator<Row> = [][Symbol.iterator]();
  /**
   * Error that occurred when the statement last ran. As in SQLite, finalizing the statement reports
   * this error again.
   */
  #failure?: unknown;

  prepare(database: DatabaseSync, source: string) {
    this.#source = source;
    this.#statement = database.prepare(source);
    this.#statement.setReturnArrays(true);
  }

  #next(): Row | null {
    if (!this.#statement) throw closedError();
    try {
      return this.#rows.next().value ?? null;
    } catch (failure) {
      this.#failure = failure;
      throw failure;
    }
  }

  runAsync = (
    database: NativeDatabase,
    values: Record<string, unknown>,
    _blobs: object,
    asArray: boolean,
  ) =>
    runAfterRandomDelay(() => {
      if (!this.#statement || !database.open) throw closedError();
      const entries = Object.entries(values).map(
        ([name, value]) => [name, toSqliteValue(value)] as const,
      );
      const sortedEntries = entries.sort(([one], [other]) => Number(one) - Number(other));
      this.#rows = (asArray
        ? this.#statement.iterate(...sortedEntries.map(([, value]) => value as SQLInputValue))
        : this.#statement.iterate(
            Object.fromEntries(entries) as Record<string, SQLInputValue>,
          )) as unknown as Iterator<Row>;
      const firstRowValues = this.#next() ?? [];
      killAtStatement(this.#source);
      return { ...database.counts(), firstRowValues };
    });
  stepAsync = () => runAfterRandomDelay(() => this.#next());
  getAllAsync = () =>
    runAfterRandomDelay(() => {
      const rows: Row[] = [];
      for (let row = this.#next(); row; row = this.#next()) rows.push(row);
      return rows;
    });
  resetAsync = () =>
    runAfterRandomDelay(() => {
      this.#rows.return?.();
    });
  getColumnNamesAsync = () =>
    runAfterRandomDelay(() => {
      if (!this.#statement) throw closedError();
      return this.#statement.columns().map(({ name }) => name);
    });
  finalizeAsync = () =>
    runAfterRandomDelay(() => {
      if (!this.#statement) throw closedError();
      this.#rows.return?.();
      this.#statement = undefined;
      if (this.#failure) throw this.#failure;
    });
}

export const ExpoSQLite = defineNativeModule({
  defaultDatabaseDirectory: makeFolder('SQLite'),
  bundledExtensions: {},
  NativeDatabase,
  NativeStatement,
  NativeSession: SharedObject,
  ensureDatabasePathExistsAsync: async () => {},
});
