/** Milliseconds between the checks of the dashboard whether a sync is due. */
export const DEFAULT_AUTO_SYNC_TIMER = 300000;
