import { isValid } from 'date-fns/isValid';
import { parseISO } from 'date-fns/parseISO';

export type DateValue = Date | number | string | null | undefined;

const ISO = /^\d{4}-\d\d-\d\d(?<time>[T ]\d\d:\d\d[\d:.]*(?:Z|[+-]\d\d:?\d\d)?)?$/;
const ZONELESS = /^\d{4}-\d\d-\d\d[T ]\d\d:\d\d[\d:.]*$/;
/** Matches dates such as "Thu Mar 05 2026 17:00:00 GMT+0000". */
const DATE_TO_STRING = /^\w{3} \w{3} \d\d \d{4} \d\d:\d\d:\d\d GMT[+-]\d{4}/;

/**
 * Matches dates that `new Date` parses correctly. This is much faster than the library function
 * `parseISO`, but turns 30 February into 2 March. So days that do not exist in every month or year
 * do not match.
 */
const FAST_ISO = /^\d{4}-(?!02-(29|3)|(04|06|09|11)-31)\d\d-\d\dT\d\d:\d\d:\d\d(\.\d{3})?Z?$/;

function parseText(text: string): Date {
  if (FAST_ISO.test(text)) return new Date(text);
  const iso = ISO.exec(text);
  if (iso) return parseISO(iso.groups?.time ? text : `${text}T00:00Z`);
  return new Date(DATE_TO_STRING.test(text) ? text : Number.NaN);
}

/**
 * Remembers dates that were already parsed. Many records have the same date, because they were
 * recorded together, and looking up a date is faster than parsing it again.
 */
const timeCache = new Map<string, number>();
const MAX_CACHED = 1000;

/**
 * Returns the time of a date from the server in milliseconds. If the text contains no time zone,
 * the date is in UTC.
 */
function getServerTime(text: string): number {
  let time = timeCache.get(text);
  if (time === undefined) {
    time = parseText(ZONELESS.test(text) ? `${text}Z` : text).getTime();
    if (timeCache.size === MAX_CACHED) timeCache.clear();
    timeCache.set(text, time);
  }
  return time;
}

/**
 * Parses a date from a record or a form, in any format that the app uses. A time without a time
 * zone is local, and a day without a time starts at midnight UTC. Returns an invalid date for other
 * values.
 */
export function parseDateValue(value: DateValue): Date {
  if (typeof value !== 'string') return new Date(value ?? Number.NaN);
  return value.endsWith('Z') ? new Date(getServerTime(value)) : parseText(value);
}

/** Parses a date from the server. If the text contains no time zone, the date is in UTC. */
export const parseServerTime = (value: DateValue) =>
  typeof value === 'string' ? new Date(getServerTime(value)) : parseDateValue(value);

/**
 * Converts a UTC time from the server to a date. If the time is invalid, returns the current time.
 */
export function convertToLocalTimezone(value: DateValue) {
  const date = parseServerTime(value);
  return isValid(date) ? date : new Date();
}
