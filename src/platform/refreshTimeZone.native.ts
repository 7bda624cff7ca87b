/**
 * Has local times follow the phone into another time zone. Nobody tells the engine of a journey: it
 * goes on with the offsets that it remembers, and looks again when it meets dates that it has not
 * seen for long. These are enough of them to drive out all that it remembers.
 */
export function refreshTimeZone(): void {
  for (let month = 0; month < 1000; month += 5) new Date(Date.UTC(1980, month)).getHours();
}
