/**
 * When the app downloads a database table for the first time, it requests all records that were
 * changed after this time.
 */
export const DEFAULT_DATE = '1970-01-01T00:00:00Z';
