import { format } from 'date-fns/format';
import { isValid } from 'date-fns/isValid';
import { type DateValue, parseDateValue } from './parseDates';

// Functions that format dates for the database and the server. The server expects exactly these
// formats.

export const LOCAL_TIME = "yyyy-MM-dd'T'HH:mm:ss";

export const getOnlyDate = (date: DateValue) =>
  format(parseDateValue(date), "yyyy-MM-dd'T'00:00:00");

/** Converts a date to a text in UTC that contains no time zone. Returns invalid dates unchanged. */
export function getDateTimeToUtc<Value extends DateValue>(value: Value) {
  const date = parseDateValue(value);
  return isValid(date)
    ? date.toISOString().slice(0, 19)
    : (value as Extract<Value, null | undefined>);
}
