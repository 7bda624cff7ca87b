/*
 * Checks that local times within hours of a clock change are converted with the offset in force at
 * that moment, both east and west of UTC.
 */
import { localTimeToTimestamp } from './localTime';

// In the first row, 23:30 read as UTC has offset 12, which gives 11:30; the offset there is 13,
// hence 10:30.
test.each([
  ['Pacific/Auckland', '2026-04-04T23:30:00', '2026-04-04T10:30:00.000Z'],
  ['Pacific/Auckland', '2026-09-27T03:30:00', '2026-09-26T14:30:00.000Z'],
  ['America/Chicago', '2026-03-08T03:30:00', '2026-03-08T08:30:00.000Z'],
  ['America/Denver', '2026-11-01T00:30:00', '2026-11-01T06:30:00.000Z'],
])('in %s, the local time %s near a change of the clocks is %s', (zone, localTime, utcTime) => {
  expect(new Date(localTimeToTimestamp(zone, localTime)).toISOString()).toBe(utcTime);
});
