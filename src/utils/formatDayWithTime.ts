import { getDateFormatsOfAppLanguage } from './dateFormats';
import { formatDateWithPattern } from './formatDatesForDisplay';
import type { DateValue } from './parseDates';

export const getSplitedDateTime = (date: DateValue) =>
  formatDateWithPattern(date, `${getDateFormatsOfAppLanguage().day} | HH:mm`);
