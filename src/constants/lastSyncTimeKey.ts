/**
 * Key of the row in the table `metaData` with the time of the last successful sync. The app sends
 * this time to the server when it asks for changed tables. The time that users see is
 * `lastSyncTime` in the Redux store.
 */
export const UISYNC = 'UISync';
