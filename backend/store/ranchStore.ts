import { type FixedListName, NAMES_IN_FIXED_LISTS, type NamesById } from '../catalogue/namesById';
import { translate } from '../catalogue/translations';
import { badRequest } from '../http/response';
import type { RecordKind, RecordsByKind } from './records';
import type { Store } from './store';

export type StoredRecord<T> = T & {
  id: number;
  createdOn: string;
  modifiedOn: string;
  isDeleted: boolean;
};

interface Row {
  id: number;
  created: number;
  changed: number;
  deleted: number;
  data: string;
}

interface PageRequest {
  since: number;
  number: number;
  size: number;
  isSorted: boolean;
}

const COLUMNS =
  'SELECT id, created, changed, deleted, data FROM records WHERE ranch = ? AND kind = ?';

/** What people have named themselves stays as it is; the values of lists are said in each language. */
const OWN_NAMES = new Set<string>(['animal', 'pasture', 'group', 'user', 'ranch', 'media']);

/** Records of one moment stay in the order in which they were made. */
const CHANGED = 'AND changed > ? ORDER BY changed, rowid';
const NEWEST_FIRST = 'AND changed > ? ORDER BY changed DESC, rowid DESC';

const read = <K extends RecordKind>(row: Row): StoredRecord<RecordsByKind[K]> => ({
  ...(JSON.parse(row.data) as RecordsByKind[K]),
  id: row.id,
  createdOn: new Date(row.created).toISOString(),
  modifiedOn: new Date(row.changed).toISOString(),
  isDeleted: row.deleted === 1,
});

/** One ranch's own records, and the few moves that all kinds share. */
export class RanchStore {
  constructor(
    private readonly store: Store,
    readonly id: number,
    /** What who asks understands. */
    readonly locale?: string,
  ) {}

  get<K extends RecordKind>(kind: K, id: number): StoredRecord<RecordsByKind[K]> | undefined {
    const row = this.store.sql(`${COLUMNS} AND id = ?`).get(this.id, kind, id);
    return row && read<K>(row as unknown as Row);
  }

  /**
   * The record that a request names; naming one that never was is refused. One that somebody else
   * has deleted meanwhile still takes changes, or the phone would send them for ever.
   */
  getOrThrow<K extends RecordKind>(kind: K, id: number): StoredRecord<RecordsByKind[K]> {
    const record = this.get(kind, id);
    if (!record) throw badRequest(`There is no ${kind} ${id} on this ranch.`);
    return record;
  }

  /** The same for who has a connection, and can be told that somebody else has deleted it. */
  getUndeleted<K extends RecordKind>(kind: K, id: number): StoredRecord<RecordsByKind[K]> {
    const record = this.getOrThrow(kind, id);
    if (record.isDeleted) throw badRequest('"$" has been deleted.', this.namesById(kind).get(id));
    return record;
  }

  /** Whether there is or was such a record, or there is such a value of a list that never changes. */
  hasId(kind: RecordKind | FixedListName, id: number): boolean {
    const fixed = NAMES_IN_FIXED_LISTS[kind];
    if (fixed) return fixed.has(id);
    const text = 'SELECT 1 FROM records WHERE ranch = ? AND kind = ? AND id = ?';
    return this.store.sql(text).get(this.id, kind, id) !== undefined;
  }

  all<K extends RecordKind>(kind: K): StoredRecord<RecordsByKind[K]>[] {
    return this.changedSince(kind).filter((record) => !record.isDeleted);
  }

  /** What changed later than a moment, oldest first, deleted records included. */
  changedSince<K extends RecordKind>(kind: K, since = 0): StoredRecord<RecordsByKind[K]>[] {
    return this.rows<K>(CHANGED, kind, since);
  }

  /** The records of which one field has a value. */
  findBy<K extends RecordKind>(kind: K, field: keyof RecordsByKind[K] & string, value: number) {
    return this.rows<K>('AND data ->> ? = ? AND deleted = 0 ORDER BY changed', kind, field, value);
  }

  /**
   * A page of the list as it is at this moment: what changes meanwhile moves to the end, and others
   * move up into pages that were read already.
   */
  page<K extends RecordKind>(
    kind: K,
    { since, number, size, isSorted }: PageRequest,
  ): StoredRecord<RecordsByKind[K]>[] {
    const offset = (number - 1) * size;
    const order = isSorted ? CHANGED : NEWEST_FIRST;
    return this.rows<K>(`${order} LIMIT ? OFFSET ?`, kind, since, size, offset);
  }

  count(kind: RecordKind, since = 0): number {
    const text = 'SELECT count(*) AS n FROM records WHERE ranch = ? AND kind = ? AND changed > ?';
    return this.cacheUntilChange(
      `count ${kind} ${since}`,
      () => (this.store.sql(text).get(this.id, kind, since) as { n: number }).n,
    );
  }

  /** Works something out from the ranch's records once, and again after the next change. */
  cacheUntilChange<T>(name: string, work: () => T): T {
    return this.store.cacheUntilChange(`${name} of ${this.id}`, work);
  }

  add<K extends RecordKind>(
    kind: K,
    data: RecordsByKind[K],
    id = this.store.nextId(kind),
  ): StoredRecord<RecordsByKind[K]> {
    const changed = this.store.changeTimestamp();
    this.store.noteUsedId(kind, id);
    this.store
      .sql(
        'INSERT INTO records (ranch, kind, id, created, changed, deleted, data) VALUES (?, ?, ?, ?, ?, 0, ?)',
      )
      .run(this.id, kind, id, changed, changed, JSON.stringify(data));
    const moment = new Date(changed).toISOString();
    return { ...data, id, createdOn: moment, modifiedOn: moment, isDeleted: false };
  }

  /** An id that the next record of the kind will get, if it is wanted before the record is complete. */
  reserveId(kind: RecordKind) {
    return this.store.nextId(kind);
  }

  update<K extends RecordKind>(
    kind: K,
    id: number,
    patch: Partial<RecordsByKind[K]>,
    known = this.getOrThrow(kind, id),
  ): StoredRecord<RecordsByKind[K]> {
    const changed = this.store.changeTimestamp();
    const { id: _, createdOn, modifiedOn, isDeleted, ...data } = { ...known, ...patch };
    this.store
      .sql('UPDATE records SET data = ?, changed = ? WHERE ranch = ? AND kind = ? AND id = ?')
      .run(JSON.stringify(data), changed, this.id, kind, id);
    return { ...known, ...patch, modifiedOn: new Date(changed).toISOString() };
  }

  remove(kind: RecordKind, id: number) {
    this.store
      .sql(
        'UPDATE records SET deleted = 1, changed = ? WHERE ranch = ? AND kind = ? AND id = ? AND deleted = 0',
      )
      .run(this.store.changeTimestamp(), this.id, kind, id);
  }

  /**
   * Makes a record for a phone, once: a phone sends it again after a lost answer, under the same
   * name, and then gets the record that is already there. If it says something else by now, `again`
   * takes that over.
   */
  addOnce<K extends RecordKind>(
    kind: K,
    name: string | undefined,
    body: unknown,
    make: () => StoredRecord<RecordsByKind[K]>,
    again?: (made: StoredRecord<RecordsByKind[K]>) => StoredRecord<RecordsByKind[K]>,
  ): StoredRecord<RecordsByKind[K]> {
    if (!name || name === NO_NAME) return make();
    const key = [this.id, kind, name] as const;
    const text = JSON.stringify(body);
    const sent = this.store
      .sql('SELECT id, body FROM sent WHERE ranch = ? AND kind = ? AND name = ?')
      .get(...key) as { id: number; body: string } | undefined;
    const made = sent && this.get(kind, sent.id);
    if (made && (!again || made.isDeleted || sent.body === text)) return made;
    const record = made && again ? again(made) : make();
    this.store
      .sql('INSERT OR REPLACE INTO sent (ranch, kind, name, id, body) VALUES (?, ?, ?, ?, ?)')
      .run(...key, record.id, text);
    return record;
  }

  /** A text in the language of who asks, with a value in place of its "$". */
  translate(text: string, value?: unknown) {
    return translate(this.locale, text, value);
  }

  /** A value under its name in that language. */
  translateName<T extends { name: string }>(value: T): T {
    return { ...value, name: this.translate(value.name) };
  }

  /** Names by id: those of a kind of record, or of a list that never changes. */
  namesById(kind: string): NamesById {
    const names = NAMES_IN_FIXED_LISTS[kind] ?? this.store.namesById(this.id, kind);
    if (OWN_NAMES.has(kind)) return names;
    return { get: (id) => this.translate(names.get(id) ?? '') || undefined };
  }

  private rows<K extends RecordKind>(
    rest: string,
    kind: K,
    ...values: (string | number)[]
  ): StoredRecord<RecordsByKind[K]>[] {
    const rows = this.store.sql(`${COLUMNS} ${rest}`).all(this.id, kind, ...values);
    return (rows as unknown as Row[]).map((row) => read<K>(row));
  }
}

/** The name that a phone gives to what it does not want to find again. */
const NO_NAME = '123123';
