/** A value of an SQLite column. */
export type SqlValue = string | number | null;
