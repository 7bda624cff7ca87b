import { type DateValue, getDate, parseDateValue } from '@/utils/dates';

/** The back end cuts some dates to their day, in nobody's zone. */
const isWholeDay = (date: DateValue) => typeof date === 'string' && date.endsWith('T00:00:00');

/** As columns keep it: 0 where there is none. */
export const toTimestamp = (date: DateValue) =>
  (isWholeDay(date) ? getDate(date) : parseDateValue(date)).getTime() || 0;

/** Its day, as animals keep their dates. */
export const toNoonOfDay = (time: number) => getDate(time).getTime();

/** Instants travel as ISO texts in UTC. */
export const toUtcText = (time: number) => new Date(time).toISOString();
