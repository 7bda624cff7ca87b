/**
 * The dashboard checks regularly whether a sync is due. This is the time in milliseconds between
 * two checks.
 */
export const DEFAULT_AUTO_SYNC_TIMER = 300000;
