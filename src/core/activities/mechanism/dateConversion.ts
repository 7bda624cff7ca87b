import { getDate } from '@/utils/dateArithmetic';
import { type DateValue, parseDateValue } from '@/utils/parseDates';

/**
 * The server sends some dates as midnight without a time zone. Such a date stands for a whole day,
 * not for a moment.
 */
const isWholeDay = (date: DateValue) => typeof date === 'string' && date.endsWith('T00:00:00');

/** Converts a date to epoch milliseconds for a database column; 0 means no date. */
export const toMillisecondsOrZero = (date: DateValue) =>
  (isWholeDay(date) ? getDate(date) : parseDateValue(date)).getTime() || 0;

/** Returns noon of the date's day. The date columns of animals are stored like this. */
export const toNoonOfDay = (time: number) => getDate(time).getTime();

/** Converts a time to an ISO text in UTC for a request. */
export const timestampToUtcText = (time: number) => new Date(time).toISOString();
