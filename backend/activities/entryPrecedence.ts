import { toLocalDay } from './localTime';

/**
 * Orders the entries that set one value of an animal; the highest wins. The later day comes first, then
 * the later time of entry, and neither counts as later than now, because a phone's clock may be ahead.
 */
export const entryPrecedence = (timeZone: string, done?: string, entered?: string): string => {
  const now = new Date().toISOString();
  const today = toLocalDay(timeZone, now);
  const earlier = (one: string, other: string) => (one < other ? one : other);
  const day = done ? earlier(toLocalDay(timeZone, done), today) : today;
  return `${day} ${entered ? earlier(new Date(entered).toISOString(), now) : now}`;
};
