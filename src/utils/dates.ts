import { differenceInDays } from 'date-fns/differenceInDays';
import { differenceInMonths } from 'date-fns/differenceInMonths';
import { differenceInYears } from 'date-fns/differenceInYears';
import { endOfDay } from 'date-fns/endOfDay';
import { format } from 'date-fns/format';
import { formatDistance } from 'date-fns/formatDistance';
import { isValid } from 'date-fns/isValid';
import { parseISO } from 'date-fns/parseISO';
import { startOfDay } from 'date-fns/startOfDay';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import type { Translate } from '@/localization/translationKey';
import { getDateFormatsOfAppLanguage } from './dateFormats';

export type DateValue = Date | number | string | null | undefined;

const ISO = /^\d{4}-\d\d-\d\d(?<time>[T ]\d\d:\d\d[\d:.]*(?:Z|[+-]\d\d:?\d\d)?)?$/;
const ZONELESS = /^\d{4}-\d\d-\d\d[T ]\d\d:\d\d[\d:.]*$/;
/** Matches dates such as "Thu Mar 05 2026 17:00:00 GMT+0000". */
const DATE_TO_STRING = /^\w{3} \w{3} \d\d \d{4} \d\d:\d\d:\d\d GMT[+-]\d{4}/;

const LOCAL_TIME = "yyyy-MM-dd'T'HH:mm:ss";
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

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

// Functions that format dates for display, in the time zone of the device and the language of the
// user.

function dateText(value: DateValue, pattern: string, fallback = '') {
  const date = parseDateValue(value);
  return isValid(date)
    ? format(date, pattern, { locale: getDateFormatsOfAppLanguage().locale })
    : fallback;
}

/** Formats a day, for example as "05 Mar, 2026". */
export const formatDate = (date: DateValue) => dateText(date, getDateFormatsOfAppLanguage().day);
export const formatDate_DD_MMMM_YYYY = (date: DateValue) =>
  dateText(date, getDateFormatsOfAppLanguage().longDay);
/** Formats a month, for example as "March 2026". */
export const formatDate_MMM_YY = (date: DateValue) =>
  dateText(date, getDateFormatsOfAppLanguage().month).replace(/^\p{L}/u, (first) =>
    first.toUpperCase(),
  );
export const formattedDate_YYYY_MM_DD = (date: DateValue) => dateText(date, 'yyyy-MM-dd');
export const getOnlyDateNumber = (date: DateValue) => dateText(date, 'dd');
/**
 * Returns the short name of the weekday, such as "Tue", although the function's name says "month".
 */
export const getOnlyShortMonth = (date: DateValue) => dateText(date, 'EEE').slice(0, 3);

export const getSplitedDateTime = (date: DateValue) =>
  dateText(date, `${getDateFormatsOfAppLanguage().day} | HH:mm`);
/** Formats a time of day, for example as "05:00 PM". */
export const getClockTime = (date: DateValue) =>
  dateText(date, getDateFormatsOfAppLanguage().clock);
export const calendarDateTime = (date: DateValue) =>
  dateText(date, getDateFormatsOfAppLanguage().due);
/** Formats a time of day without a leading zero, for example as "5:00 PM". */
export const formatTimeOfDay = (date: DateValue) =>
  dateText(date, getDateFormatsOfAppLanguage().clock.replace('hh', 'h'));
export const getCustomTime = (date: DateValue) => dateText(date, 'HH:mm');

/** Formats a date from the database, where 0 means that there is no date. */
export const timestampToDateTime = (ms: DateValue) => (ms ? formatDate(ms) : '');

/**
 * Formats a date and time for display in the device's time zone. Throws an error if the date is
 * invalid.
 */
export const getLocalDateTime = (date: DateValue) =>
  format(parseDateValue(date), 'yyyy-MM-dd HH:mm:ss');

// Functions that format dates for the database and the server. The server expects exactly these
// formats.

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
  dateText(addCurrentTimeOfDay(day), LOCAL_TIME);

export const getOnlyDate = (date: DateValue) =>
  format(parseDateValue(date), "yyyy-MM-dd'T'00:00:00");

/** Converts a date to a text in UTC that contains no time zone. Returns invalid dates unchanged. */
export function getDateTimeToUtc<Value extends DateValue>(value: Value) {
  const date = parseDateValue(value);
  return isValid(date)
    ? date.toISOString().slice(0, 19)
    : (value as Extract<Value, null | undefined>);
}

export const convertTimestampToDateTime = (date: DateValue) =>
  format(parseDateValue(date), LOCAL_TIME);

/**
 * Returns the current time in UTC, in the format in which the app stores the time of the last
 * download of a database table. The format must not change, because phones have already stored
 * times in this format.
 */
export const getCurrentUtcDateTime = () => new Date().toString();

/**
 * Converts the times at which database tables were last downloaded to the format that the server
 * expects. Leaves out tables that were never downloaded.
 */
export const convertDates = <Row extends { tableName: string; lastSyncedAt?: string | null }>(
  rows: readonly Row[],
) =>
  rows
    .filter(({ tableName, lastSyncedAt }) => lastSyncedAt && tableName !== 'entityType')
    .map((row) =>
      row.lastSyncedAt?.includes('GMT')
        ? { ...row, lastSyncedAt: parseDateValue(row.lastSyncedAt).toISOString() }
        : { ...row },
    );

/**
 * Converts a UTC time from the server to a date. If the time is invalid, returns the current time.
 */
export function convertToLocalTimezone(value: DateValue) {
  const date = parseServerTime(value);
  return isValid(date) ? date : new Date();
}

// Functions that calculate with dates.

/**
 * Returns a day at noon. A change to summer time or another time zone then rarely moves the date to
 * another day.
 */
export function getDate(day: DateValue = new Date()) {
  const date = parseDateValue(day);
  date.setHours(12, 0, 0, 0);
  return date;
}

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** Formats a day for the filters of a list, always in English: "05 Mar, 2026". */
export const formatFilterDayInEnglish = (date: Date) => format(date, 'dd MMM, yyyy');

/**
 * Parses a day from the filters of a list, which `formatFilterDayInEnglish` has formatted. Returns
 * the start of this day in local time.
 */
function parseFilterDay(text: string) {
  const [, day, name = '', year] = /^(\d{1,2}) (\w{3}), (\d{4})$/.exec(text) ?? [];
  const date = new Date(Number(year), MONTHS.indexOf(name), Number(day));
  return date.getDate() === Number(day) && MONTHS[date.getMonth()] === name
    ? date
    : new Date(Number.NaN);
}

export function parseDate(text: string) {
  const date = parseFilterDay(text);
  return isValid(date) ? date : new Date();
}

/** Returns the time of a date in milliseconds, rounded down to whole seconds. */
export const getUnixTimestamp = (date: DateValue) =>
  Math.floor(parseDateValue(date).getTime() / 1000) * 1000;

/** Returns the start of the first day and the end of the last day of a period, in milliseconds. */
export function getUnixTimestamps([from, to]: readonly [from: string, to: string]) {
  const end = parseFilterDay(to);
  end.setDate(end.getDate() + 1);
  return [parseFilterDay(from).getTime(), end.getTime()] as const;
}

export const getDateTimeWithStartOfDay = (date: DateValue) => startOfDay(parseDateValue(date));
export const getDateTimeWithEndOfDay = (date: DateValue) => endOfDay(parseDateValue(date));
export const exactTodayDateHandler = () => endOfDay(new Date()).getTime();

export const addDurationTime = (date: DateValue, minutes: number | string) =>
  new Date(parseDateValue(date).getTime() + Number(minutes) * MINUTE);
export const calculateRemindMeTime = (due: DateValue, minutes: number | string) =>
  addDurationTime(due, -Number(minutes));

/**
 * Returns the number of whole minutes from date `b` to date `a`, or NaN if one of them is invalid.
 */
export const timeDifferenceMinutes = (a: DateValue, b: DateValue) =>
  Math.trunc((parseDateValue(a).getTime() - parseDateValue(b).getTime()) / MINUTE);

/**
 * Returns the age of an animal as text: in years, in months if it is younger than a year, or in
 * days if it is younger than a month.
 */
export function calculateAge(birth: DateValue, reference: DateValue, t: Translate) {
  const born = startOfDay(parseDateValue(birth));
  const now = parseDateValue(reference);
  const years = differenceInYears(now, born);
  if (years > 0) return fillPlaceholders(t('AGE_IN_YEARS'), years);
  const months = differenceInMonths(now, born);
  if (months > 0) return fillPlaceholders(t('AGE_IN_MONTHS'), months);
  const days = differenceInDays(now, born);
  const hasStarted = days === 0 && timeDifferenceMinutes(now, born) > 0;
  return days > 0 || hasStarted ? fillPlaceholders(t('AGE_IN_DAYS'), days || 1) : t('NA');
}

/** Returns the time between two dates in words, such as "3 days ago". */
export function timeDifference(a: DateValue, b: DateValue) {
  const then = parseDateValue(a);
  const now = parseDateValue(b);
  // The library function `formatDistance` returns a wrong result if summer time begins or ends
  // between two dates less than a day apart. Adding a day to both dates avoids this.
  const shift = then.getTimezoneOffset() === now.getTimezoneOffset() ? 0 : DAY;
  return formatDistance(then.getTime() + shift, now.getTime() + shift, {
    addSuffix: true,
    locale: getDateFormatsOfAppLanguage().locale,
  });
}
export const getRelativeTime = (date: DateValue) => timeDifference(date, new Date());

/** Returns in words how long ago a date from the server was, such as "3 days ago". */
export function formatRelativeTime(value: DateValue) {
  const date = parseServerTime(value);
  return value && isValid(date) ? getRelativeTime(date) : '';
}

// Functions that format durations for analytics events.

const twoDigits = (value: number) => String(value).padStart(2, '0');

export function formatTime(start: number) {
  const seconds = Math.floor((Date.now() - start) / 1000);
  return [Math.floor(seconds / 3600) % 24, Math.floor(seconds / 60) % 60, seconds % 60]
    .map(twoDigits)
    .join(':');
}

export function convertTimeFormat(start: number, end: number) {
  const seconds = Math.trunc((end - start) / 1000);
  return `${Math.trunc(seconds / 60)} minutes and ${seconds % 60} seconds.`;
}
