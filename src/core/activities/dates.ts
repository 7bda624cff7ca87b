import { type DateValue, getDateTimeWithStartOfDay, readDate } from '@/utils/dates';

/** As columns keep it: 0 where there is none. */
export const instant = (date: DateValue) => readDate(date).getTime() || 0;

/** The midnight, here, that began its day. */
export const startOfDay = (time: number) => getDateTimeWithStartOfDay(time).getTime();

/** Instants travel as ISO texts in UTC. */
export const utc = (time: number) => new Date(time).toISOString();
