import {
  type FixedListName,
  NAMES_IN_FIXED_LISTS,
  type NamesById,
} from '../catalogue/addNamesForIds';
import { translate } from '../catalogue/translations';
import { createBadRequestError, MalformedRequestError } from '../http/apiResponsesAndErrors';
import type { RecordKind, RecordsByKind } from './recordTypes';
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

/**
 * Kinds of records whose names users have typed. These names are not translated, unlike the values
 * of the default lists.
 */
const UNTRANSLATED_KINDS = new Set<string>([
  'animal',
  'pasture',
  'group',
  'user',
  'ranch',
  'media',
]);

/** Records with the same timestamp are sorted in the order in which they were added. */
const OLDEST_CHANGE_FIRST = 'AND changed > ? ORDER BY changed, rowid';
const NEWEST_CHANGE_FIRST = 'AND changed > ? ORDER BY changed DESC, rowid DESC';

const toRecord = <K extends RecordKind>(row: Row): StoredRecord<RecordsByKind[K]> => ({
  ...(JSON.parse(row.data) as RecordsByKind[K]),
  id: row.id,
  createdOn: new Date(row.created).toISOString(),
  modifiedOn: new Date(row.changed).toISOString(),
  isDeleted: row.deleted === 1,
});

/** Returns the name in a request's body without the differences that don't make another name. */
const toComparableName = (body: Record<string, unknown> | null) =>
  String(body?.name).trim().toLowerCase();

/** Reads and changes the records of one ranch. */
export class RanchStore {
  constructor(
    private readonly store: Store,
    readonly id: number,
    /**
     * Language of the user who sent the request, in the format of the HTTP header
     * `Accept-Language`.
     */
    readonly locale?: string,
  ) {}

  get<K extends RecordKind>(kind: K, id: number): StoredRecord<RecordsByKind[K]> | undefined {
    const row = this.store.sql(`${COLUMNS} AND id = ?`).get(this.id, kind, id);
    return row && toRecord<K>(row as unknown as Row);
  }

  /**
   * Returns a record, even if the record is deleted. Throws if no record has ever had this id. The
   * server must accept changes of deleted records, because a phone would repeat a rejected change
   * forever.
   */
  getOrThrow<K extends RecordKind>(kind: K, id: number): StoredRecord<RecordsByKind[K]> {
    const record = this.get(kind, id);
    if (!record) throw createBadRequestError(`There is no ${kind} ${id} on this ranch.`);
    return record;
  }

  /**
   * Returns a record. Throws if the record is deleted. Used for requests that the app sends while
   * the user waits, so that the user sees the error message.
   */
  getUndeleted<K extends RecordKind>(kind: K, id: number): StoredRecord<RecordsByKind[K]> {
    const record = this.getOrThrow(kind, id);
    if (record.isDeleted)
      throw createBadRequestError('"$" has been deleted.', this.namesById(kind).get(id));
    return record;
  }

  /**
   * Returns whether an id belongs to a record of the ranch, deleted or not, or to a value of a
   * fixed list.
   */
  hasId(kind: RecordKind | FixedListName, id: number): boolean {
    const fixedList = NAMES_IN_FIXED_LISTS[kind];
    if (fixedList) return fixedList.has(id);
    const text = 'SELECT 1 FROM records WHERE ranch = ? AND kind = ? AND id = ?';
    return this.store.sql(text).get(this.id, kind, id) !== undefined;
  }

  /** Returns all records of a kind that are not deleted. */
  all<K extends RecordKind>(kind: K): StoredRecord<RecordsByKind[K]>[] {
    return this.changedSince(kind).filter((record) => !record.isDeleted);
  }

  /**
   * Returns the records of a kind that changed after `since`, including deleted records. The oldest
   * change is at the top.
   */
  changedSince<K extends RecordKind>(kind: K, since = 0): StoredRecord<RecordsByKind[K]>[] {
    return this.rows<K>(OLDEST_CHANGE_FIRST, kind, since);
  }

  /**
   * Returns the records of a kind whose `field` has the given value. Deleted records are left out.
   */
  findBy<K extends RecordKind>(kind: K, field: keyof RecordsByKind[K] & string, value: number) {
    return this.rows<K>('AND data ->> ? = ? AND deleted = 0 ORDER BY changed', kind, field, value);
  }

  /**
   * Returns one page of the records that changed. A phone that pulls all pages may miss a record:
   * if a record changes meanwhile, it moves to the end of the list, and all records after it move
   * up by one.
   */
  page<K extends RecordKind>(
    kind: K,
    { since, number, size, isSorted }: PageRequest,
  ): StoredRecord<RecordsByKind[K]>[] {
    const offset = (number - 1) * size;
    const order = isSorted ? OLDEST_CHANGE_FIRST : NEWEST_CHANGE_FIRST;
    return this.rows<K>(`${order} LIMIT ? OFFSET ?`, kind, since, size, offset);
  }

  count(kind: RecordKind, since = 0): number {
    const text = 'SELECT count(*) AS n FROM records WHERE ranch = ? AND kind = ? AND changed > ?';
    return this.cacheUntilChange(
      `count ${kind} ${since}`,
      () => (this.store.sql(text).get(this.id, kind, since) as { n: number }).n,
    );
  }

  /** Returns the result of `compute`. The result is cached under `key` until any record changes. */
  cacheUntilChange<T>(key: string, compute: () => T): T {
    return this.store.cacheUntilChange(`${key} of ${this.id}`, compute);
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
    const createdOn = new Date(changed).toISOString();
    return { ...data, id, createdOn, modifiedOn: createdOn, isDeleted: false };
  }

  /** Reserves an id for a new record. The record is added later by `add(kind, data, id)`. */
  reserveId(kind: RecordKind) {
    return this.store.nextId(kind);
  }

  update<K extends RecordKind>(
    kind: K,
    id: number,
    changes: Partial<RecordsByKind[K]>,
    current = this.getOrThrow(kind, id),
  ): StoredRecord<RecordsByKind[K]> {
    const changed = this.store.changeTimestamp();
    const { id: _, createdOn, modifiedOn, isDeleted, ...data } = { ...current, ...changes };
    this.store
      .sql('UPDATE records SET data = ?, changed = ? WHERE ranch = ? AND kind = ? AND id = ?')
      .run(JSON.stringify(data), changed, this.id, kind, id);
    return { ...current, ...changes, modifiedOn: new Date(changed).toISOString() };
  }

  remove(kind: RecordKind, id: number) {
    this.store
      .sql(
        'UPDATE records SET deleted = 1, changed = ? WHERE ranch = ? AND kind = ? AND id = ? AND deleted = 0',
      )
      .run(this.store.changeTimestamp(), this.id, kind, id);
  }

  /**
   * Adds a record by calling `add`. If an earlier request with the same idempotency key has already
   * added the record, returns the existing record. If the new request has another body than the
   * earlier one, `update` first changes the existing record. Throws if the earlier request was for
   * another `name`, because each name needs its own key.
   */
  addOnce<K extends RecordKind>(
    kind: K,
    idempotencyKey: string | undefined,
    body: Record<string, unknown> | null,
    add: () => StoredRecord<RecordsByKind[K]>,
    update?: (existing: StoredRecord<RecordsByKind[K]>) => StoredRecord<RecordsByKind[K]>,
  ): StoredRecord<RecordsByKind[K]> {
    if (!idempotencyKey || idempotencyKey === NO_IDEMPOTENCY_KEY) return add();
    const key = [this.id, kind, idempotencyKey] as const;
    const bodyText = JSON.stringify(body);
    const earlier = this.store
      .sql('SELECT id, body FROM sent WHERE ranch = ? AND kind = ? AND name = ?')
      .get(...key) as { id: number; body: string } | undefined;
    if (earlier && toComparableName(JSON.parse(earlier.body)) !== toComparableName(body)) {
      const text = `frontendBatchId: was already used for another name than "${body?.name}"`;
      throw new MalformedRequestError([text]);
    }
    const existing = earlier && this.get(kind, earlier.id);
    if (existing && (!update || existing.isDeleted || earlier.body === bodyText)) return existing;
    const record = existing && update ? update(existing) : add();
    this.store
      .sql('INSERT OR REPLACE INTO sent (ranch, kind, name, id, body) VALUES (?, ?, ?, ?, ?)')
      .run(...key, record.id, bodyText);
    return record;
  }

  /** Translates a text into the user's language. `value` replaces the "$" in the text. */
  translate(text: string, value?: unknown) {
    return translate(this.locale, text, value);
  }

  /** Returns a copy of a list value with its name in the user's language. */
  translateName<T extends { name: string }>(value: T): T {
    return { ...value, name: this.translate(value.name) };
  }

  /**
   * Returns the names of all records of a kind, or of all values of a fixed list, by their ids. The
   * names are in the user's language.
   */
  namesById(kind: string): NamesById {
    const names = NAMES_IN_FIXED_LISTS[kind] ?? this.store.namesById(this.id, kind);
    if (UNTRANSLATED_KINDS.has(kind)) return names;
    return { get: (id) => this.translate(names.get(id) ?? '') || undefined };
  }

  private rows<K extends RecordKind>(
    conditionsAndOrder: string,
    kind: K,
    ...values: (string | number)[]
  ): StoredRecord<RecordsByKind[K]>[] {
    const rows = this.store.sql(`${COLUMNS} ${conditionsAndOrder}`).all(this.id, kind, ...values);
    return (rows as unknown as Row[]).map((row) => toRecord<K>(row));
  }
}

/** Value that the app sends in place of an idempotency key if it never repeats the request. */
export const NO_IDEMPOTENCY_KEY = '123123';
