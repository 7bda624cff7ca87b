import { toLocalDay } from './localTime';

/**
 * Decides which of several entries sets a field of an animal: the one with the later day and, within
 * a day, the one that was entered last. Both values are sortable texts of the day and the time of
 * entry.
 */
export interface EntryPrecedence {
  /** The session of the phone that sent the entry. 0 if the server's clock timed the entry. */
  session: number;
  /** Times by the phone's clock, which may be wrong. Used to compare entries of one phone. */
  byPhoneClock: string;
  /** The same, but not later than the arrival. Used to compare entries of different phones. */
  byServerClock: string;
}

/** The phone that sends an entry. */
export interface EntrySender {
  session: number;
  timeZone: string;
}

const earlier = (a: string, b: string) => (a < b ? a : b);

/** Precedence of a saved form, which changes an animal at the time of its arrival. */
export function formPrecedence(timeZone: string): EntryPrecedence {
  const now = new Date().toISOString();
  const time = `${toLocalDay(timeZone, now)} ${now}`;
  return { session: 0, byPhoneClock: time, byServerClock: time };
}

export function activityPrecedence(
  { session, timeZone }: EntrySender,
  doneOn: string,
  enteredOn: string,
): EntryPrecedence {
  const now = new Date().toISOString();
  const day = toLocalDay(timeZone, doneOn);
  const entered = new Date(enteredOn).toISOString();
  return {
    session,
    byPhoneClock: `${day} ${entered}`,
    byServerClock: `${earlier(day, toLocalDay(timeZone, now))} ${earlier(entered, now)}`,
  };
}

/** Returns whether an entry replaces the value that the entry `previous` has set. */
export const hasPrecedence = (entry: EntryPrecedence, previous?: EntryPrecedence): boolean =>
  !previous ||
  (entry.session === previous.session
    ? entry.byPhoneClock >= previous.byPhoneClock
    : entry.byServerClock >= previous.byServerClock);
