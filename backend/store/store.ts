import { DatabaseSync, type SQLOutputValue, type StatementSync } from 'node:sqlite';

/** Raised whenever the tables below change, or what older records lack. */
const VERSION = 4;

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

type Copy = Record<'records' | 'logins', SQLOutputValue[][]>;

/** The database: one table of records for everything that a ranch owns, ordered by change. */
export class Store {
  readonly db: DatabaseSync;
  /** While a demo ranch lives through its past, the moment that counts as now. */
  simulatedNow: number | undefined;
  private readonly statements = new Map<string, StatementSync>();
  private readonly highestIds = new Map<string, number>();
  private readonly cache = new Map<string, unknown>();
  private latestTimestamp = 0;
  /** The moment of all changes of one piece of work. */
  private sharedTimestamp: number | undefined;

  constructor(file = ':memory:') {
    this.db = new DatabaseSync(file);
    this.db.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;');
    const { user_version: version } = this.db.prepare('PRAGMA user_version').get() as {
      user_version: number;
    };
    if (version !== 0 && version !== VERSION) {
      throw new Error(`${file} was written by another version. Begin anew: npm start -- --fresh`);
    }
    this.db.exec(`${TABLES} PRAGMA user_version = ${VERSION};`);
    this.readHighestValues();
  }

  sql(text: string): StatementSync {
    const statement = this.statements.get(text) ?? this.db.prepare(text);
    this.statements.set(text, statement);
    return statement;
  }

  /** All or nothing. */
  transaction<T>(work: () => T): T {
    this.db.exec('BEGIN');
    try {
      const result = work();
      this.db.exec('COMMIT');
      return result;
    } catch (error) {
      this.db.exec('ROLLBACK');
      // Phones hold watermarks that no record has reached yet.
      const { latestTimestamp: latest } = this;
      this.readHighestValues();
      this.latestTimestamp = latest;
      throw error;
    }
  }

  now() {
    return this.simulatedNow ?? Date.now();
  }

  /** Gives everything that one request changes the same moment, as a bulk change in a database does. */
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

  /** Later than every change and every answer before it. */
  private nextTimestamp() {
    this.latestTimestamp = Math.max(this.latestTimestamp + 1, this.now());
    return this.latestTimestamp;
  }

  /** Works something out from the records once, and again after the next change. */
  cacheUntilChange<T>(name: string, work: () => T): T {
    if (!this.cache.has(name)) this.cache.set(name, work());
    return this.cache.get(name) as T;
  }

  /** The names of a ranch's records by id; a batch has its guid. */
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

  /** The moment up to which a phone knows everything after this answer. */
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

  /** Everything that a settled ranch consists of, to start another one with. */
  exportRows(): Copy {
    const all = (table: string) =>
      this.db
        .prepare(`SELECT * FROM ${table}`)
        .all()
        .map((row) => Object.values(row));
    return { records: all('records'), logins: all('logins') };
  }

  importRows(copy: Copy) {
    this.transaction(() => {
      for (const [table, rows] of Object.entries(copy)) {
        const places = rows[0]?.map(() => '?').join() ?? '';
        const insert = this.db.prepare(`INSERT INTO ${table} VALUES (${places})`);
        for (const row of rows) insert.run(...row);
      }
    });
    this.readHighestValues();
  }

  close() {
    this.db.close();
  }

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
