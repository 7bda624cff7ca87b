import { formatDateWithPattern } from './formatDatesForDisplay';
import { LOCAL_TIME } from './formatDatesForServer';
import { type DateValue, parseDateValue } from './parseDates';

/**
 * Returns the day that the user has picked, with the current time of day, because date fields for
 * activities contain no time.
 */
export function addCurrentTimeOfDay(day: DateValue) {
  const date = parseDateValue(day);
  const now = new Date();
  date.setHours(now.getHours(), now.getMinutes(), now.getSeconds(), 0);
  return date;
}

/**
 * Returns the day that the user has picked, with the current local time of day. The text contains
 * no time zone.
 */
export const getDateAddedCurrentTime = (day: DateValue) =>
  formatDateWithPattern(addCurrentTimeOfDay(day), LOCAL_TIME);
