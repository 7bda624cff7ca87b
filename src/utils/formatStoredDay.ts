import { formatDate } from './formatDatesForDisplay';
import type { DateValue } from './parseDates';

/** Formats a date from the database, where 0 means that there is no date. */
export const timestampToDateTime = (ms: DateValue) => (ms ? formatDate(ms) : '');
