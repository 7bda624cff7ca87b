/**
 * Key of the row in the table `metaData` with the time of the last successful sync, which the app
 * shows to the user.
 */
export const UISYNC = 'UISync';
