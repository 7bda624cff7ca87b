import process from 'node:process';
import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import { log, makeFolder, state } from '../device/phoneState';
import { inBackground, NativeError } from './background';
import { defineNativeModule, SharedObject } from './expo';

type Row = unknown[];

const closed = () => new NativeError('ERR_ACCESS_CLOSED_RESOURCE', 'Access to closed resource');

/** Opened twice, a file is one connection. */
interface Connection {
  database?: DatabaseSync;
  counts: StatementSync;
  users: number;
}

const connections = new Map<string, Connection>();

function connect(path: string): Connection {
  const open = connections.get(path);
  if (open) {
    open.users += 1;
    return open;
  }
  const database = new DatabaseSync(path, { enableForeignKeyConstraints: false });
  // Whoever is ended loses nothing by it: only a computer without power would.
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
    if (!this.#connection.database) throw closed();
    return this.#connection.database;
  }
  counts = () => ({ ...this.#connection.counts.get() });

  initAsync = () => inBackground(() => void this.open);
  isInTransactionAsync = () => inBackground(() => this.open.isTransaction);
  execAsync = (source: string) =>
    inBackground(() => {
      this.open.exec(source);
      endAt(source);
    });
  prepareAsync = (statement: NativeStatement, source: string) =>
    inBackground(() => statement.prepare(this.open, source));
  closeAsync = () =>
    inBackground(() => {
      this.open;
      this.#connection.users -= 1;
      if (this.#connection.users > 0) return;
      connections.delete(this.databasePath);
      this.open.close();
      this.#connection.database = undefined;
    });
}

/** The phone's owner, or the system, ends the application in the middle of its work. */
function endAt(source: string) {
  if (!state.killAtStatement?.test(source)) return;
  log(`ended at ${source.slice(0, 200)}`);
  process.kill(process.pid, 'SIGKILL');
}

/** A whole number is stored as one, which Node.js would make a fraction of. */
const bound = (value: unknown) =>
  typeof value === 'boolean' || Number.isInteger(value) ? BigInt(value as number) : value;

class NativeStatement extends SharedObject {
  #statement?: StatementSync;
  #source = '';
  #rows: Iterator<Row> = [][Symbol.iterator]();
  /** It is told once more when the statement is put away. */
  #failure?: unknown;

  prepare(database: DatabaseSync, source: string) {
    this.#source = source;
    this.#statement = database.prepare(source);
    this.#statement.setReturnArrays(true);
  }

  #next(): Row | null {
    if (!this.#statement) throw closed();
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
    inBackground(() => {
      if (!this.#statement || !database.open) throw closed();
      const given = Object.entries(values).map(([name, value]) => [name, bound(value)] as const);
      const inOrder = given.sort(([one], [other]) => Number(one) - Number(other));
      this.#rows = (asArray
        ? this.#statement.iterate(...inOrder.map(([, value]) => value as SQLInputValue))
        : this.#statement.iterate(
            Object.fromEntries(given) as Record<string, SQLInputValue>,
          )) as unknown as Iterator<Row>;
      const firstRowValues = this.#next() ?? [];
      endAt(this.#source);
      return { ...database.counts(), firstRowValues };
    });
  stepAsync = () => inBackground(() => this.#next());
  getAllAsync = () =>
    inBackground(() => {
      const rows: Row[] = [];
      for (let row = this.#next(); row; row = this.#next()) rows.push(row);
      return rows;
    });
  resetAsync = () =>
    inBackground(() => {
      this.#rows.return?.();
    });
  getColumnNamesAsync = () =>
    inBackground(() => {
      if (!this.#statement) throw closed();
      return this.#statement.columns().map(({ name }) => name);
    });
  finalizeAsync = () =>
    inBackground(() => {
      if (!this.#statement) throw closed();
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
