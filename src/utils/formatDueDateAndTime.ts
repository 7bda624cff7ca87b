import { getDateFormatsOfAppLanguage } from './dateFormats';
import { formatDateWithPattern } from './formatDatesForDisplay';
import type { DateValue } from './parseDates';

export const calendarDateTime = (date: DateValue) =>
  formatDateWithPattern(date, getDateFormatsOfAppLanguage().due);
