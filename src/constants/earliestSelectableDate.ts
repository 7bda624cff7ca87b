/** Earliest day that date fields accept. */
export const DEFAULT_MINIMUM_DATE = '1800-01-01T00:00:00.000Z';
