import { type DateValue, parseDateValue } from './parseDates';

/** Returns the time of a date in milliseconds, rounded down to whole seconds. */
export const getUnixTimestamp = (date: DateValue) =>
  Math.floor(parseDateValue(date).getTime() / 1000) * 1000;
