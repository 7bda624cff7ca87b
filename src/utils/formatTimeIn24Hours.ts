import { formatDateWithPattern } from './formatDatesForDisplay';
import type { DateValue } from './parseDates';

export const getCustomTime = (date: DateValue) => formatDateWithPattern(date, 'HH:mm');
