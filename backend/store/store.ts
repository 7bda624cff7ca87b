import { DatabaseSync, type SQLOutputValue, type StatementSync } from 'node:sqlite';

/**
 * Version of the database format. Increase this number when the tables or the fields of the records
 * change. The server refuses to open database files of another version.
 */
const FORMAT_VERSION = 6;

/**
 * SQL code that creates the tables. The table `sent` contains the idempotency keys of added
 * records, so that the server recognizes repeated requests.
 */
const TABLES = `
  CREATE TABLE IF NOT EXISTS records (
    ranch INTEGER NOT NULL, kind TEXT NOT NULL, id INTEGER NOT NULL,
    created INTEGER NOT NULL, changed INTEGER NOT NULL, deleted INTEGER NOT NULL, data TEXT NOT NULL,
    PRIMARY KEY (ranch, kind, id)
  );
  CREATE INDEX IF NOT EXISTS changes ON records (ranch, kind, changed);
  CREATE TABLE IF NOT EXISTS sent (
    ranch INTEGER NOT NULL, kind TEXT NOT NULL, name TEXT NOT NULL, id INTEGER NOT NULL, body TEXT NOT NULL,
    PRIMARY KEY (ranch, kind, name)
  );
  CREATE TABLE IF NOT EXISTS logins (
    email TEXT PRIMARY KEY COLLATE NOCASE, ranch INTEGER NOT NULL, user INTEGER NOT NULL, password TEXT NOT NULL
  );
  CREATE TABLE IF NOT EXISTS tokens (
    nr INTEGER PRIMARY KEY, hash TEXT NOT NULL UNIQUE, purpose TEXT NOT NULL, session INTEGER NOT NULL,
    ranch INTEGER NOT NULL, user INTEGER NOT NULL, expires INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS devices (
    id TEXT PRIMARY KEY, session INTEGER NOT NULL, ranch INTEGER NOT NULL, user INTEGER NOT NULL
  );
  CREATE TABLE IF NOT EXISTS files (
    key TEXT PRIMARY KEY, name TEXT NOT NULL, type TEXT NOT NULL, content BLOB NOT NULL
  );
`;

type ExportedRows = Record<'records' | 'logins', SQLOutputValue[][]>;

/** SQLite database of the server. One table contains the records of all kinds and all ranches. */
export class Store {
  readonly db: DatabaseSync;
  /**
   * Simulated current time. Set only while the server creates the past activities of the demo
   * ranch.
   */
  simulatedNow: number | undefined;
  private readonly statements = new Map<string, StatementSync>();
  private readonly highestIds = new Map<string, number>();
  private readonly cache = new Map<string, unknown>();
  private latestTimestamp = 0;
  /** Timestamp for all records that change while `withOneTimestamp` runs. */
  private sharedTimestamp: number | undefined;

  constructor(file = ':memory:') {
    this.db = new DatabaseSync(file);
    this.db.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;');
    const { user_version: version } = this.db.prepare('PRAGMA user_version').get() as {
      user_version: number;
    };
    if (version !== 0 && version !== FORMAT_VERSION) {
      throw new Error(`${file} has the format of another version. Delete it: npm start -- --fresh`);
    }
    this.db.exec(`${TABLES} PRAGMA user_version = ${FORMAT_VERSION};`);
    this.readHighestValues();
  }

  /** Returns the prepared statement for an SQL text. Statements are cached. */
  sql(text: string): StatementSync {
    const statement = this.statements.get(text) ?? this.db.prepare(text);
    this.statements.set(text, statement);
    return statement;
  }

  transaction<T>(work: () => T): T {
    this.db.exec('BEGIN');
    try {
      const result = work();
      this.db.exec('COMMIT');
      return result;
    } catch (error) {
      this.db.exec('ROLLBACK');
      // After a failed transaction, the latest timestamp stays as it is. Phones may already have
      // received it as the time of their last sync, and would miss changes with an earlier
      // timestamp.
      const { latestTimestamp: latest } = this;
      this.readHighestValues();
      this.latestTimestamp = latest;
      throw error;
    }
  }

  now() {
    return this.simulatedNow ?? Date.now();
  }

  /** Calls `work`. All records that change during this call get the same timestamp. */
  withOneTimestamp<T>(work: () => T): T {
    this.sharedTimestamp = this.nextTimestamp();
    try {
      return work();
    } finally {
      this.sharedTimestamp = undefined;
    }
  }

  changeTimestamp() {
    this.cache.clear();
    return this.sharedTimestamp ?? this.nextTimestamp();
  }

  /**
   * Returns a timestamp for a change. It is later than all earlier timestamps and than the last
   * sync of every phone, so that phones pull the change.
   */
  private nextTimestamp() {
    this.latestTimestamp = Math.max(this.latestTimestamp + 1, this.now());
    return this.latestTimestamp;
  }

  /** Returns the result of `compute`. The result is cached under `key` until any record changes. */
  cacheUntilChange<T>(key: string, compute: () => T): T {
    if (!this.cache.has(key)) this.cache.set(key, compute());
    return this.cache.get(key) as T;
  }

  /**
   * Returns the names of all records of a kind by their ids. The name of an animal is its ear tag.
   */
  namesById(ranch: number, kind: string): Map<number, string> {
    return this.cacheUntilChange(`names ${ranch} ${kind}`, () => {
      const rows = this.sql(
        `SELECT id, coalesce(
           data ->> 'visualId', data ->> 'name', data ->> 'fullName', data ->> 'guid'
         ) AS name FROM records WHERE ranch = ? AND kind = ?`,
      ).all(ranch, kind) as { id: number; name: string }[];
      return new Map(rows.map(({ id, name }) => [id, name]));
    });
  }

  /**
   * Returns a watermark for the current response: the time up to which the response contains all
   * changes.
   */
  watermark() {
    this.latestTimestamp = Math.max(this.latestTimestamp, this.now());
    return new Date(this.latestTimestamp).toISOString();
  }

  get isEmpty() {
    return this.latestTimestamp === 0;
  }

  nextId(kind: string) {
    const id = (this.highestIds.get(kind) ?? 0) + 1;
    this.highestIds.set(kind, id);
    return id;
  }

  noteUsedId(kind: string, id: number) {
    this.highestIds.set(kind, Math.max(this.highestIds.get(kind) ?? 0, id));
  }

  deleteAll() {
    for (const table of ['records', 'sent', 'logins', 'tokens', 'devices', 'files']) {
      this.db.exec(`DELETE FROM ${table}`);
    }
    this.readHighestValues();
  }

  /**
   * Returns all database rows of a new demo ranch. `importRows` can add them to an empty database,
   * which is faster than creating the ranch again.
   */
  exportRows(): ExportedRows {
    const rowsOf = (table: string) =>
      this.db
        .prepare(`SELECT * FROM ${table}`)
        .all()
        .map((row) => Object.values(row));
    return { records: rowsOf('records'), logins: rowsOf('logins') };
  }

  importRows(exported: ExportedRows) {
    this.transaction(() => {
      for (const [table, rows] of Object.entries(exported)) {
        const placeholders = rows[0]?.map(() => '?').join() ?? '';
        const insert = this.db.prepare(`INSERT INTO ${table} VALUES (${placeholders})`);
        for (const row of rows) insert.run(...row);
      }
    });
    this.readHighestValues();
  }

  close() {
    this.db.close();
  }

  /**
   * Reads the highest ids and the latest timestamp from the database, so that new records get a
   * higher id and a later timestamp.
   */
  private readHighestValues() {
    this.highestIds.clear();
    this.cache.clear();
    this.latestTimestamp = 0;
    const rows = this.db
      .prepare('SELECT kind, max(id) AS id, max(changed) AS changed FROM records GROUP BY kind')
      .all() as { kind: string; id: number; changed: number }[];
    for (const { kind, id, changed } of rows) {
      this.highestIds.set(kind, id);
      this.latestTimestamp = Math.max(this.latestTimestamp, changed);
    }
  }
}
