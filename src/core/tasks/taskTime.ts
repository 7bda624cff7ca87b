import type { ListValue } from '@/store/rows';
import { type DateValue, readDate } from '@/utils/dates';

const MINUTE = 60_000;
const ZONE = /(Z|[+-]\d\d:?\d\d)$/;

/** When a clock time of the back end was: in Greenwich, unless it names its zone. */
export const instantOf = (text: string): number => Date.parse(ZONE.test(text) ? text : `${text}Z`);

// The database keeps the due date and the reminder of a task so that a clock on this device, asked
// for them, shows the time in Greenwich. Only this file knows; everybody else has true instants.

/** The stored form of an instant. */
export function toStored(value: DateValue): number {
  const at = readDate(value);
  return new Date(
    at.getUTCFullYear(),
    at.getUTCMonth(),
    at.getUTCDate(),
    at.getUTCHours(),
    at.getUTCMinutes(),
    at.getUTCSeconds(),
    at.getUTCMilliseconds(),
  ).getTime();
}

/** The instant that a stored value means. */
export const toInstant = (stored: number): number =>
  stored - new Date(stored).getTimezoneOffset() * MINUTE;

/** As the back end writes it: a clock time in Greenwich, without a zone. */
export const toWire = (stored: number): string =>
  new Date(toInstant(stored)).toISOString().slice(0, 19);

export const fromWire = (text: string): number => toStored(instantOf(text));

/** When a task ends that begins at an instant and lasts as long as this value of the list says. */
export function endOf(start: number, durationId: number, durations: ListValue[] = []): number {
  const minutes = durations.find(({ sv_id }) => sv_id === durationId)?.description;
  return start + (Number.parseInt(minutes ?? '', 10) || 0) * MINUTE;
}
