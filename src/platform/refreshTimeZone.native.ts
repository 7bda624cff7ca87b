/**
 * Makes the app use the phone's new time zone after the user has changed it. The JavaScript engine
 * remembers the time zone's offset for each date that it has converted. Converting enough other
 * dates makes it forget the old offsets.
 */
export function refreshTimeZone(): void {
  for (let month = 0; month < 1000; month += 5) new Date(Date.UTC(1980, month)).getHours();
}
