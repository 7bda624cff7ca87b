/** Does nothing, because browsers always use the current time zone. */
export const refreshTimeZone = (): void => {};
