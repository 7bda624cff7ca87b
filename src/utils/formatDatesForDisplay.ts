import { format } from 'date-fns/format';
import { isValid } from 'date-fns/isValid';
import { getDateFormatsOfAppLanguage } from './dateFormats';
import { type DateValue, parseDateValue } from './parseDates';

// Functions that format dates for display, in the time zone of the device and the language of the
// user.

export function formatDateWithPattern(value: DateValue, pattern: string, fallback = '') {
  const date = parseDateValue(value);
  return isValid(date)
    ? format(date, pattern, { locale: getDateFormatsOfAppLanguage().locale })
    : fallback;
}

/** Formats a day, for example as "05 Mar, 2026". */
export const formatDate = (date: DateValue) =>
  formatDateWithPattern(date, getDateFormatsOfAppLanguage().day);

export const formatDate_DD_MMMM_YYYY = (date: DateValue) =>
  formatDateWithPattern(date, getDateFormatsOfAppLanguage().longDay);

export const formattedDate_YYYY_MM_DD = (date: DateValue) =>
  formatDateWithPattern(date, 'yyyy-MM-dd');

/** Formats a time of day, for example as "05:00 PM". */
export const getClockTime = (date: DateValue) =>
  formatDateWithPattern(date, getDateFormatsOfAppLanguage().clock);

/** Formats a time of day without a leading zero, for example as "5:00 PM". */
export const formatTimeOfDay = (date: DateValue) =>
  formatDateWithPattern(date, getDateFormatsOfAppLanguage().clock.replace('hh', 'h'));

/**
 * Formats a date and time for display in the device's time zone. Throws an error if the date is
 * invalid.
 */
export const getLocalDateTime = (date: DateValue) =>
  format(parseDateValue(date), 'yyyy-MM-dd HH:mm:ss');
