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
  past: number | undefined;
  private readonly statements = new Map<string, StatementSync>();
  private readonly highestIds = new Map<string, number>();
  private readonly workedOut = new Map<string, unknown>();
  private latest = 0;
  /** The moment of all changes of one piece of work. */
  private common: number | undefined;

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
    this.resume();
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
      const { latest } = this;
      this.resume();
      this.latest = latest;
      throw error;
    }
  }

  now() {
    return this.past ?? Date.now();
  }

  /** Gives everything that one request changes the same moment, as a bulk change in a database does. */
  atOnce<T>(work: () => T): T {
    this.common = this.nextMoment();
    try {
      return work();
    } finally {
      this.common = undefined;
    }
  }

  nextChange() {
    this.workedOut.clear();
    return this.common ?? this.nextMoment();
  }

  /** Later than every change and every answer before it. */
  private nextMoment() {
    this.latest = Math.max(this.latest + 1, this.now());
    return this.latest;
  }

  /** Works something out from the records once, and again after the next change. */
  untilChange<T>(name: string, work: () => T): T {
    if (!this.workedOut.has(name)) this.workedOut.set(name, work());
    return this.workedOut.get(name) as T;
  }

  /** The names of a ranch's records by id; a batch has its guid. */
  names(ranch: number, kind: string): Map<number, string> {
    return this.untilChange(`names ${ranch} ${kind}`, () => {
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
    this.latest = Math.max(this.latest, this.now());
    return new Date(this.latest).toISOString();
  }

  get isEmpty() {
    return this.latest === 0;
  }

  nextId(kind: string) {
    const id = (this.highestIds.get(kind) ?? 0) + 1;
    this.highestIds.set(kind, id);
    return id;
  }

  idTaken(kind: string, id: number) {
    this.highestIds.set(kind, Math.max(this.highestIds.get(kind) ?? 0, id));
  }

  empty() {
    for (const table of ['records', 'sent', 'logins', 'tokens', 'devices', 'files']) {
      this.db.exec(`DELETE FROM ${table}`);
    }
    this.resume();
  }

  /** Everything that a settled ranch consists of, to start another one with. */
  copy(): Copy {
    const all = (table: string) =>
      this.db
        .prepare(`SELECT * FROM ${table}`)
        .all()
        .map((row) => Object.values(row));
    return { records: all('records'), logins: all('logins') };
  }

  paste(copy: Copy) {
    this.transaction(() => {
      for (const [table, rows] of Object.entries(copy)) {
        const places = rows[0]?.map(() => '?').join() ?? '';
        const insert = this.db.prepare(`INSERT INTO ${table} VALUES (${places})`);
        for (const row of rows) insert.run(...row);
      }
    });
    this.resume();
  }

  close() {
    this.db.close();
  }

  private resume() {
    this.highestIds.clear();
    this.workedOut.clear();
    this.latest = 0;
    const rows = this.db
      .prepare('SELECT kind, max(id) AS id, max(changed) AS changed FROM records GROUP BY kind')
      .all() as { kind: string; id: number; changed: number }[];
    for (const { kind, id, changed } of rows) {
      this.highestIds.set(kind, id);
      this.latest = Math.max(this.latest, changed);
    }
  }
}
