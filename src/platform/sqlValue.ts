/** What a column can hold. */
export type SqlValue = string | number | null;
