import { getDateFormatsOfAppLanguage } from './dateFormats';
import { formatDateWithPattern } from './formatDatesForDisplay';
import type { DateValue } from './parseDates';

/** Formats a month, for example as "March 2026". */
export const formatDate_MMM_YY = (date: DateValue) =>
  formatDateWithPattern(date, getDateFormatsOfAppLanguage().month).replace(/^\p{L}/u, (first) =>
    first.toUpperCase(),
  );
