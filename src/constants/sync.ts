/**
 * When the app downloads a database table for the first time, it requests all records that were
 * changed after this time.
 */
export const DEFAULT_DATE = '1970-01-01T00:00:00Z';

/** Number of records that the app requests at a time when it loads changes from the server. */
export const ITEM_PER_PAGE = 200;

/**
 * Key of the row in the table `metaData` with the time of the last successful sync. The app sends
 * this time to the server when it asks for changed tables. The time that users see is
 * `lastSyncTime` in the Redux store.
 */
export const UISYNC = 'UISync';
