import { MINUTE } from './addMinutesToDate';
import { type DateValue, parseDateValue } from './parseDates';

/**
 * Returns the number of whole minutes from date `b` to date `a`, or NaN if one of them is invalid.
 */
export const timeDifferenceMinutes = (a: DateValue, b: DateValue) =>
  Math.trunc((parseDateValue(a).getTime() - parseDateValue(b).getTime()) / MINUTE);
