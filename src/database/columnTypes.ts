import { customType, type SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValueType';
import { newLocalId } from './localId';

/**
 * Database columns are declared without an SQL type, so SQLite returns values exactly as they were
 * stored. A value of the wrong type is stored as the column's empty value, or as NULL in an
 * optional column.
 */
interface ColumnType<Data> {
  empty: Data;
  /** Returns the value to store in the column, or `undefined` if the value has the wrong type. */
  store(value: unknown): SqlValue | undefined;
  read(stored: SqlValue): Data;
}

function columnType<Data>({ empty, store, read }: ColumnType<Data>) {
  const withFallback = (fallback: SqlValue) =>
    customType<{ data: Data; driverData: SqlValue }>({
      dataType: () => '',
      toDriver: (value) => store(value) ?? fallback,
      fromDriver: read,
    });
  const required = withFallback(store(empty) ?? null);
  const optional = withFallback(null);
  return Object.assign(
    () =>
      required()
        .notNull()
        .$defaultFn(() => empty),
    {
      optional: () => optional(),
    },
  );
}

export const text = columnType<string>({
  empty: '',
  store: (value) => (typeof value === 'string' ? value : undefined),
  read: String,
});

export const num = columnType<number>({
  empty: 0,
  store: (value) => (typeof value === 'number' && Number.isFinite(value) ? value : undefined),
  read: Number,
});

export const flag = columnType<boolean>({
  empty: false,
  store: (value) =>
    value === true || value === 1 ? 1 : value === false || value === 0 ? 0 : undefined,
  read: Boolean,
});

/**
 * A column that stores a date as epoch milliseconds; 0 means no date. `Date`s and date strings are
 * converted.
 */
export const date = columnType<number>({
  empty: 0,
  store(value) {
    const time =
      typeof value === 'number'
        ? value
        : value instanceof Date || typeof value === 'string'
          ? new Date(value).getTime()
          : Number.NaN;
    return Number.isFinite(time) ? time : undefined;
  },
  read: Number,
});

const jsonType = <Data>(empty: Data, sanitise: (value: unknown) => Data) =>
  columnType<Data>({
    empty,
    store(value) {
      const clean = sanitise(value);
      return clean === null ? '' : JSON.stringify(clean);
    },
    read: (stored) => sanitise(parseJson(stored)),
  });

function parseJson(stored: SqlValue): unknown {
  if (typeof stored !== 'string' || stored === '') return null;
  try {
    return JSON.parse(stored);
  } catch {
    return null;
  }
}

const anyJson = <Data>() => jsonType<Data | null>(null, (value) => value as Data | null);

export const json = Object.assign(<Data>() => anyJson<Data>()(), {
  optional: <Data>() => anyJson<Data>().optional(),
});

/**
 * List columns contain JSON without spaces, such as `[3,12]`. SQL filters search this text for ids,
 * so the format must not change.
 */
const listType = <Item>(clean: (values: unknown[]) => Item[]) =>
  jsonType<Item[]>([], (value) => (Array.isArray(value) ? clean(value) : []));

export const numberList = listType((values) => values.map(Number).filter(Number.isFinite));
export const textList = listType((values) => values.map(String));

export const localPrimaryKey = () => text().primaryKey().$defaultFn(newLocalId);

export const timestamps = { created_at: date(), updated_at: date() };

/**
 * Converts a value for SQLite. A missing value becomes the default value of the column, or `null`
 * if there is none.
 */
export function toSqlValue(column: SQLiteColumn, value: unknown): SqlValue {
  const given = value ?? column.defaultFn?.();
  return given === undefined ? null : (column.mapToDriverValue(given) as SqlValue);
}
