/** A value in a column of the SQLite database. */
export type SqlValue = string | number | null;
