import { customType } from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValue';
import { newLocalId } from './localId';

/**
 * Columns carry no SQL type, so SQLite gives back exactly what was stored. A value of the wrong
 * kind is stored as the column's empty value, or as none where the column is optional.
 */
interface ColumnKind<Data> {
  empty: Data;
  /** The stored form of a value, or nothing for one that does not fit. */
  store(value: unknown): SqlValue | undefined;
  read(stored: SqlValue): Data;
}

function columnKind<Data>({ empty, store, read }: ColumnKind<Data>) {
  const typed = (otherwise: SqlValue) =>
    customType<{ data: Data; driverData: SqlValue }>({
      dataType: () => '',
      toDriver: (value) => store(value) ?? otherwise,
      fromDriver: read,
    });
  const required = typed(store(empty) ?? null);
  const optional = typed(null);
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

export const text = columnKind<string>({
  empty: '',
  store: (value) => (typeof value === 'string' ? value : undefined),
  read: String,
});

export const num = columnKind<number>({
  empty: 0,
  store: (value) => (typeof value === 'number' && Number.isFinite(value) ? value : undefined),
  read: Number,
});

export const flag = columnKind<boolean>({
  empty: false,
  store: (value) =>
    value === true || value === 1 ? 1 : value === false || value === 0 ? 0 : undefined,
  read: Boolean,
});

/** An instant in epoch milliseconds; 0 where there is none. Also takes a date or a date-time text. */
export const date = columnKind<number>({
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

const jsonKind = <Data>(empty: Data, sanitise: (value: unknown) => Data) =>
  columnKind<Data>({
    empty,
    store(value) {
      const clean = sanitise(value);
      return clean === null ? '' : JSON.stringify(clean);
    },
    read: (stored) => sanitise(parsed(stored)),
  });

function parsed(stored: SqlValue): unknown {
  if (typeof stored !== 'string' || stored === '') return null;
  try {
    return JSON.parse(stored);
  } catch {
    return null;
  }
}

const anyJson = <Data>() => jsonKind<Data | null>(null, (value) => value as Data | null);

/** A value kept as JSON text; null while nothing was written. */
export const json = Object.assign(<Data>() => anyJson<Data>()(), {
  optional: <Data>() => anyJson<Data>().optional(),
});

/** Compact lists such as [3,12], in which filters find an entry by its text. */
const list = <Item>(clean: (values: unknown[]) => Item[]) =>
  jsonKind<Item[]>([], (value) => (Array.isArray(value) ? clean(value) : []));

export const numberList = list((values) => values.map(Number).filter(Number.isFinite));
export const textList = list((values) => values.map(String));

export const localId = () => text().primaryKey().$defaultFn(newLocalId);

/** When the back end made and last changed the record. */
export const timestamps = { created_at: date(), updated_at: date() };
