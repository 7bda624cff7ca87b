import { formatDateWithPattern } from './formatDates';
import { LOCAL_TIME } from './formatDatesForServer';
import { type DateValue, parseDateValue } from './parseDates';

export const MINUTE = 60_000;

export const addDurationTime = (date: DateValue, minutes: number | string) =>
  new Date(parseDateValue(date).getTime() + Number(minutes) * MINUTE);

export const calculateRemindMeTime = (due: DateValue, minutes: number | string) =>
  addDurationTime(due, -Number(minutes));

/**
 * Returns the number of whole minutes from date `b` to date `a`, or NaN if one of them is invalid.
 */
export const timeDifferenceMinutes = (a: DateValue, b: DateValue) =>
  Math.trunc((parseDateValue(a).getTime() - parseDateValue(b).getTime()) / MINUTE);

/** Returns the time of a date in milliseconds, rounded down to whole seconds. */
export const getUnixTimestamp = (date: DateValue) =>
  Math.floor(parseDateValue(date).getTime() / 1000) * 1000;

/**
 * Returns a day at noon. A change to summer time or another time zone then rarely moves the date to
 * another day.
 */
export function getDate(day: DateValue = new Date()) {
  const date = parseDateValue(day);
  date.setHours(12, 0, 0, 0);
  return date;
}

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
