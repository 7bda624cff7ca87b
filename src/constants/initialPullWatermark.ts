/**
 * The app requests all records that were changed after this time. Used for the first download of a
 * table.
 */
export const DEFAULT_DATE = '1970-01-01T00:00:00Z';
