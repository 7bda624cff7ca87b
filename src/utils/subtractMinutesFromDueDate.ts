import { addDurationTime } from './addMinutesToDate';
import type { DateValue } from './parseDates';

export const calculateRemindMeTime = (due: DateValue, minutes: number | string) =>
  addDurationTime(due, -Number(minutes));
