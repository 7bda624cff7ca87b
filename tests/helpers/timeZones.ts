import { runInThisContext } from 'node:vm';

/** Time zones west of UTC, at UTC, east of UTC, and one with daylight saving time. */
export const timeZones = ['Etc/GMT+5', 'UTC', 'Etc/GMT-5', 'America/Denver'];

// Jest gives each test file a copy of `process`. Changing `TZ` in this copy has no effect, so the
// original `process` is used.
const realProcess = runInThisContext('process') as NodeJS.Process;
const initialTimeZone = realProcess.env.TZ;

/** Sets the time zone of this process. Without `zone`, restores the initial one. */
export function setTimeZone(zone = initialTimeZone) {
  if (zone) realProcess.env.TZ = zone;
  else delete realProcess.env.TZ;
}
