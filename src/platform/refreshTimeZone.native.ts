/**
 * Updates local times after the phone's time zone has changed. The JavaScript engine caches the
 * offsets of dates and does not notice the change. Reading enough other dates removes all old
 * entries from that cache.
 */
export function refreshTimeZone(): void {
  for (let month = 0; month < 1000; month += 5) new Date(Date.UTC(1980, month)).getHours();
}
