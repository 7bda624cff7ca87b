import { formatDateWithPattern } from './formatDatesForDisplay';
import type { DateValue } from './parseDates';

/**
 * Returns the short name of the weekday, such as "Tue", although the function's name says "month".
 */
export const getOnlyShortMonth = (date: DateValue) =>
  formatDateWithPattern(date, 'EEE').slice(0, 3);
