/** Browsers take their time from the system at every moment. */
export const refreshTimeZone = (): void => {};
