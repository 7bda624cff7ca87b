/** Does nothing, because browsers notice by themselves when the time zone of the device changes. */
export const refreshTimeZone = (): void => {};
