import { type DateValue, parseDateValue } from './parseDates';

export const MINUTE = 60_000;

export const addDurationTime = (date: DateValue, minutes: number | string) =>
  new Date(parseDateValue(date).getTime() + Number(minutes) * MINUTE);
