import { type DateValue, getDate, parseDateValue } from '@/utils/dates';

/** The server sends some dates as midnight without a time zone. They stand for a day. */
const isWholeDay = (date: DateValue) => typeof date === 'string' && date.endsWith('T00:00:00');

/** Converts a date to epoch milliseconds for a column; 0 means no date. */
export const toTimestamp = (date: DateValue) =>
  (isWholeDay(date) ? getDate(date) : parseDateValue(date)).getTime() || 0;

/** Returns noon of the date's day, as the date columns of animals contain it. */
export const toNoonOfDay = (time: number) => getDate(time).getTime();

/** Converts a time to an ISO text in UTC for a request. */
export const toUtcText = (time: number) => new Date(time).toISOString();
