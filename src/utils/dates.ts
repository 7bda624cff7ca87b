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
import { dateFormats } from './dateFormats';

export type DateValue = Date | number | string | null | undefined;

const ISO = /^\d{4}-\d\d-\d\d(?<time>[T ]\d\d:\d\d[\d:.]*(?:Z|[+-]\d\d:?\d\d)?)?$/;
const ZONELESS = /^\d{4}-\d\d-\d\d[T ]\d\d:\d\d[\d:.]*$/;
/** What `getCurrentUtcDateTime` writes. */
const STAMP = /^\w{3} \w{3} \d\d \d{4} \d\d:\d\d:\d\d GMT[+-]\d{4}/;

const LOCAL_TIME = "yyyy-MM-dd'T'HH:mm:ss";
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

/** How most dates arrive. The engine reads them much faster, but takes 30 February for 2 March. */
const PLAIN = /^\d{4}-(?!02-(29|3)|(04|06|09|11)-31)\d\d-\d\dT\d\d:\d\d:\d\d(\.\d{3})?Z?$/;

function read(text: string): Date {
  if (PLAIN.test(text)) return new Date(text);
  const iso = ISO.exec(text);
  if (iso) return parseISO(iso.groups?.time ? text : `${text}T00:00Z`);
  return new Date(STAMP.test(text) ? text : Number.NaN);
}

/** The animals of one batch share their times, and reading a text takes longer than finding it. */
const known = new Map<string, number>();
const KEPT = 1000;

/** Of a text that means the same in every zone. */
function timeOf(text: string): number {
  let time = known.get(text);
  if (time === undefined) {
    time = read(ZONELESS.test(text) ? `${text}Z` : text).getTime();
    if (known.size === KEPT) known.clear();
    known.set(text, time);
  }
  return time;
}

/**
 * Every form in which records and forms hold a date. A time without a zone is the device's own, a
 * day without a time begins in Greenwich. What can't be read becomes an invalid date.
 */
export function parseDateValue(value: DateValue): Date {
  if (typeof value !== 'string') return new Date(value ?? Number.NaN);
  return value.endsWith('Z') ? new Date(timeOf(value)) : read(value);
}

/** A stamp of the back end: UTC, unless it names its zone. */
export const parseServerTime = (value: DateValue) =>
  typeof value === 'string' ? new Date(timeOf(value)) : parseDateValue(value);

// Texts for people, always in the device's zone and in the language that they read.

function dateText(value: DateValue, pattern: string, fallback = '') {
  const date = parseDateValue(value);
  return isValid(date) ? format(date, pattern, { locale: dateFormats().locale }) : fallback;
}

/** "05 Mar, 2026" */
export const formatDate = (date: DateValue) => dateText(date, dateFormats().day);
export const formatDate_DD_MMMM_YYYY = (date: DateValue) => dateText(date, dateFormats().longDay);
/** "March 2026", as a title. */
export const formatDate_MMM_YY = (date: DateValue) =>
  dateText(date, dateFormats().month).replace(/^\p{L}/u, (first) => first.toUpperCase());
export const formattedDate_YYYY_MM_DD = (date: DateValue) => dateText(date, 'yyyy-MM-dd');
export const getOnlyDateNumber = (date: DateValue) => dateText(date, 'dd');
/** The weekday, whatever the name says. */
export const getOnlyShortMonth = (date: DateValue) => dateText(date, 'EEE').slice(0, 3);

export const getSplitedDateTime = (date: DateValue) =>
  dateText(date, `${dateFormats().day} | HH:mm`);
/** "05:00 PM" */
export const getClockTime = (date: DateValue) => dateText(date, dateFormats().clock);
export const calendarDateTime = (date: DateValue) => dateText(date, dateFormats().due);
/** "5:00 PM" */
export const formatTimeOfDay = (date: DateValue) =>
  dateText(date, dateFormats().clock.replace('hh', 'h'));
export const getCustomTime = (date: DateValue) => dateText(date, 'HH:mm');

/** For columns where 0 means that there is no date. */
export const timestampToDateTime = (ms: DateValue) => (ms ? formatDate(ms) : '');

/** Throws where there is no date. */
export const getLocalDateTime = (date: DateValue) =>
  format(parseDateValue(date), 'yyyy-MM-dd HH:mm:ss');

// Texts that are stored or sent. Their forms are agreed with the back end.

/** People pick a day; it is recorded with the time at which they do. */
export function withCurrentTime(day: DateValue) {
  const date = parseDateValue(day);
  const now = new Date();
  date.setHours(now.getHours(), now.getMinutes(), now.getSeconds(), 0);
  return date;
}

/** The picked day at the current time, without a zone. */
export const getDateAddedCurrentTime = (day: DateValue) =>
  dateText(withCurrentTime(day), LOCAL_TIME);

export const getOnlyDate = (date: DateValue) =>
  format(parseDateValue(date), "yyyy-MM-dd'T'00:00:00");

/** UTC without a zone. What is no date comes back as it was. */
export function getDateTimeToUtc<Value extends DateValue>(value: Value) {
  const date = parseDateValue(value);
  return isValid(date)
    ? date.toISOString().slice(0, 19)
    : (value as Extract<Value, null | undefined>);
}

export const convertTimestampToDateTime = (date: DateValue) =>
  format(parseDateValue(date), LOCAL_TIME);

/** When something was synced. Stored marks have this form, so it stays. */
export const getCurrentUtcDateTime = () => new Date().toString();

/** Sync marks as the back end reads them, without tables that have none. */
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

/** The true time of a clock reading in Greenwich; the current time when there is none. */
export function convertToLocalTimezone(value: DateValue) {
  const date = parseServerTime(value);
  return isValid(date) ? date : new Date();
}

// Instants and calendar arithmetic.

/** A day is kept at noon, where neither a change of clocks nor a journey moves it to another day. */
export function getDate(day: DateValue = new Date()) {
  const date = parseDateValue(day);
  date.setHours(12, 0, 0, 0);
  return date;
}

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** A day as filters keep it, whatever language people read: "05 Mar, 2026". */
export const toFilterDay = (date: Date) => format(date, 'dd MMM, yyyy');

/** The local midnight of a day as `keptDay` writes it. */
function readKeptDay(text: string) {
  const [, day, name = '', year] = /^(\d{1,2}) (\w{3}), (\d{4})$/.exec(text) ?? [];
  const date = new Date(Number(year), MONTHS.indexOf(name), Number(day));
  return date.getDate() === Number(day) && MONTHS[date.getMonth()] === name
    ? date
    : new Date(Number.NaN);
}

export function parseDate(text: string) {
  const date = readKeptDay(text);
  return isValid(date) ? date : new Date();
}

/** Whole seconds, in milliseconds. */
export const getUnixTimestamp = (date: DateValue) =>
  Math.floor(parseDateValue(date).getTime() / 1000) * 1000;

/** A range of picked days, from the start of the first to the end of the last. */
export function getUnixTimestamps([from, to]: readonly [from: string, to: string]) {
  const end = readKeptDay(to);
  end.setDate(end.getDate() + 1);
  return [readKeptDay(from).getTime(), end.getTime()] as const;
}

export const getDateTimeWithStartOfDay = (date: DateValue) => startOfDay(parseDateValue(date));
export const getDateTimeWithEndOfDay = (date: DateValue) => endOfDay(parseDateValue(date));
export const exactTodayDateHandler = () => endOfDay(new Date()).getTime();

export const addDurationTime = (date: DateValue, minutes: number | string) =>
  new Date(parseDateValue(date).getTime() + Number(minutes) * MINUTE);
export const calculateRemindMeTime = (due: DateValue, minutes: number | string) =>
  addDurationTime(due, -Number(minutes));

/** Whole minutes from `b` to `a`; not a number when either is no date. */
export const timeDifferenceMinutes = (a: DateValue, b: DateValue) =>
  Math.trunc((parseDateValue(a).getTime() - parseDateValue(b).getTime()) / MINUTE);

/** In the greatest unit that is full: years, months or days. */
export function calculateAge(birth: DateValue, reference: DateValue, t: Translate) {
  const born = startOfDay(parseDateValue(birth));
  const now = parseDateValue(reference);
  const years = differenceInYears(now, born);
  if (years > 0) return fillPlaceholders(t('AGE_IN_YEARS'), years);
  const months = differenceInMonths(now, born);
  if (months > 0) return fillPlaceholders(t('AGE_IN_MONTHS'), months);
  const days = differenceInDays(now, born);
  const begun = days === 0 && timeDifferenceMinutes(now, born) > 0;
  return days > 0 || begun ? fillPlaceholders(t('AGE_IN_DAYS'), days || 1) : t('NA');
}

/** How long before or after `b` the date `a` is, in words. */
export function timeDifference(a: DateValue, b: DateValue) {
  const then = parseDateValue(a);
  const now = parseDateValue(b);
  // `formatDistance` subtracts clock readings. If clocks change between two dates less than a day
  // apart, both dates are after the change one day later.
  const shift = then.getTimezoneOffset() === now.getTimezoneOffset() ? 0 : DAY;
  return formatDistance(then.getTime() + shift, now.getTime() + shift, {
    addSuffix: true,
    locale: dateFormats().locale,
  });
}
export const getRelativeTime = (date: DateValue) => timeDifference(date, new Date());

/** For stamps of the back end. */
export function formatRelativeTime(value: DateValue) {
  const date = parseServerTime(value);
  return value && isValid(date) ? getRelativeTime(date) : '';
}

// How long something took, as analytics tells it.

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
