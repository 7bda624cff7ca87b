import { formatDateWithPattern } from './formatDatesForDisplay';
import type { DateValue } from './parseDates';

export const getOnlyDateNumber = (date: DateValue) => formatDateWithPattern(date, 'dd');
