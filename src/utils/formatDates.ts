import type { Locale } from 'date-fns';
import { format } from 'date-fns/format';
import { isValid } from 'date-fns/isValid';
import { es } from 'date-fns/locale/es';
import { fr } from 'date-fns/locale/fr';
import { ptBR } from 'date-fns/locale/pt-BR';
import { type DateValue, parseDateValue } from './parseDates';

// Functions that format dates for display, in the time zone of the device and the language of the
// user.

/**
 * Formats for dates in one language. `locale` contains the names of the months; without it, they
 * are English.
 */
interface DateFormats {
  locale?: Locale;
  day: string;
  longDay: string;
  month: string;
  clock: string;
  /**
   * Format for the date and time of a task. Its last space is a non-breaking one, so that "AM" stays
   * on the line of the time.
   */
  due: string;
}

const english: DateFormats = {
  day: 'dd MMM, yyyy',
  longDay: 'dd MMMM, yyyy',
  month: 'MMMM yyyy',
  clock: 'hh:mm aa',
  due: 'MMM dd yyyy, hh:mm\u00A0aa',
};

const formatsByLanguage: Record<string, DateFormats> = {
  es: {
    locale: es,
    day: 'dd MMM yyyy',
    longDay: "d 'de' MMMM 'de' yyyy",
    month: "MMMM 'de' yyyy",
    clock: 'hh:mm aa',
    due: 'dd MMM yyyy, hh:mm\u00A0aa',
  },
  fr: {
    locale: fr,
    day: 'dd MMM yyyy',
    longDay: 'd MMMM yyyy',
    month: 'MMMM yyyy',
    clock: 'HH:mm',
    due: 'dd MMM yyyy, HH:mm',
  },
  pt: {
    locale: ptBR,
    day: 'dd MMM yyyy',
    longDay: "d 'de' MMMM 'de' yyyy",
    month: "MMMM 'de' yyyy",
    clock: 'HH:mm',
    due: 'dd MMM yyyy, HH:mm',
  },
};

let currentFormats = english;

/** Returns the date formats for the language of the app. */
export const getDateFormatsOfAppLanguage = () => currentFormats;

/**
 * Sets the language in which the app displays dates. `locale` is the code of a language, such as
 * "es" or "pt-BR".
 */
export const setDateLanguage = (locale = '') => {
  currentFormats = formatsByLanguage[locale.slice(0, 2)] ?? english;
};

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

/** Formats a date from the database, where 0 means that there is no date. */
export const timestampToDateTime = (ms: DateValue) => (ms ? formatDate(ms) : '');

export const getSplitedDateTime = (date: DateValue) =>
  formatDateWithPattern(date, `${getDateFormatsOfAppLanguage().day} | HH:mm`);

export const calendarDateTime = (date: DateValue) =>
  formatDateWithPattern(date, getDateFormatsOfAppLanguage().due);

/** Formats a month, for example as "March 2026". */
export const formatDate_MMM_YY = (date: DateValue) =>
  formatDateWithPattern(date, getDateFormatsOfAppLanguage().month).replace(/^\p{L}/u, (first) =>
    first.toUpperCase(),
  );

/**
 * Returns the short name of the weekday, such as "Tue", although the function's name says "month".
 */
export const getOnlyShortMonth = (date: DateValue) =>
  formatDateWithPattern(date, 'EEE').slice(0, 3);

export const getOnlyDateNumber = (date: DateValue) => formatDateWithPattern(date, 'dd');

export const getCustomTime = (date: DateValue) => formatDateWithPattern(date, 'HH:mm');
