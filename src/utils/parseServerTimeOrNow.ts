import { isValid } from 'date-fns/isValid';
import { type DateValue, parseServerTime } from './parseDates';

/**
 * Converts a UTC time from the server to a date. If the time is invalid, returns the current time.
 */
export function convertToLocalTimezone(value: DateValue) {
  const date = parseServerTime(value);
  return isValid(date) ? date : new Date();
}
