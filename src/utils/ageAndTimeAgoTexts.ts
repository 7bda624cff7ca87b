import { differenceInDays } from 'date-fns/differenceInDays';
import { differenceInMonths } from 'date-fns/differenceInMonths';
import { differenceInYears } from 'date-fns/differenceInYears';
import { formatDistance } from 'date-fns/formatDistance';
import { isValid } from 'date-fns/isValid';
import { min } from 'date-fns/min';
import { startOfDay } from 'date-fns/startOfDay';
import { fillPlaceholders } from '@/localization/fillPlaceholders';
import type { Translate } from '@/localization/translationKey';
import { MINUTE, timeDifferenceMinutes } from './dateArithmetic';
import { getDateFormatsOfAppLanguage } from './formatDates';
import { type DateValue, parseDateValue, parseServerTime } from './parseDates';

const DAY = 24 * 60 * MINUTE;

/** Returns the time between two dates in words, such as "3 days ago". */
export function timeDifference(a: DateValue, b: DateValue, addSuffix = true) {
  const then = parseDateValue(a);
  const now = parseDateValue(b);
  // The library function `formatDistance` returns a wrong result if summer time begins or ends
  // between two dates less than a day apart. Adding a day to both dates avoids this.
  const shift = then.getTimezoneOffset() === now.getTimezoneOffset() ? 0 : DAY;
  return formatDistance(then.getTime() + shift, now.getTime() + shift, {
    addSuffix,
    locale: getDateFormatsOfAppLanguage().locale,
  });
}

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

/**
 * Returns the age of an animal in words, such as "3 days". Days are stored as noon, which lies in the
 * future for a calf that was born this morning. Its age counts from midnight.
 */
export function getAgeInWords(birth: DateValue) {
  const now = new Date();
  return timeDifference(min([parseDateValue(birth), startOfDay(now)]), now, false);
}

/** Returns in words how long ago a date from the server was, such as "3 days ago". */
export function formatRelativeTime(value: DateValue, now: DateValue = new Date()) {
  const date = parseServerTime(value);
  return value && isValid(date) ? timeDifference(date, now) : '';
}
