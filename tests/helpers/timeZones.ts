import { runInThisContext } from 'node:vm';

/** West and east of Greenwich, in it, and where clocks change. */
export const timeZones = ['Etc/GMT+5', 'UTC', 'Etc/GMT-5', 'America/Denver'];

// Jest hands each test file a copy of `process`; only the real one moves the clock.
const real = runInThisContext('process') as NodeJS.Process;
const home = real.env.TZ;

/** Takes the device to another time zone, or home again. */
export function setTimeZone(zone = home) {
  if (zone) real.env.TZ = zone;
  else delete real.env.TZ;
}
