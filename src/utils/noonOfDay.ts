import { type DateValue, parseDateValue } from './parseDates';

/**
 * Returns a day at noon. A change to summer time or another time zone then rarely moves the date to
 * another day.
 */
export function getDate(day: DateValue = new Date()) {
  const date = parseDateValue(day);
  date.setHours(12, 0, 0, 0);
  return date;
}
