import { toLocalDay } from './localTime';

/**
 * Returns a sortable text that decides which of several entries sets a field of an animal: the one
 * with the later day (`doneOn`) and, within a day, the one that was made last (`enteredOn`). Later
 * times than now are replaced by now, because the clock of a phone may be fast.
 */
export const entryPrecedence = (timeZone: string, doneOn?: string, enteredOn?: string): string => {
  const now = new Date().toISOString();
  const today = toLocalDay(timeZone, now);
  const earlier = (a: string, b: string) => (a < b ? a : b);
  const day = doneOn ? earlier(toLocalDay(timeZone, doneOn), today) : today;
  return `${day} ${enteredOn ? earlier(new Date(enteredOn).toISOString(), now) : now}`;
};
