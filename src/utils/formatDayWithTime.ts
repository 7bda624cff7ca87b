import { getDateFormatsOfAppLanguage } from './dateFormats';
import { dateText } from './formatDatesForDisplay';
import type { DateValue } from './parseDates';

export const calendarDateTime = (date: DateValue) =>
  dateText(date, getDateFormatsOfAppLanguage().due);

export const getSplitedDateTime = (date: DateValue) =>
  dateText(date, `${getDateFormatsOfAppLanguage().day} | HH:mm`);
