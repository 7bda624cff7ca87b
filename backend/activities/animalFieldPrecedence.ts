import { toLocalDay } from './localTime';

/**
 * Decides which of several activities or saved forms sets a field of an animal: the one with the
 * later day or, on the same day, the one that the user entered last. The day and the time of entry
 * are stored as one sortable text.
 */
export interface EntryPrecedence {
  /**
   * Session id of the phone that sent the activity or form, or 0 if the time of entry comes from
   * the server's clock.
   */
  session: number;
  /**
   * Day and time of entry by the phone's clock, which may be wrong. Used to compare two entries of
   * the same phone.
   */
  byPhoneClock: string;
  /**
   * Day and time of entry, but not later than the time when the server received the entry. Used to
   * compare entries of different phones.
   */
  byServerClock: string;
}

/** Session and time zone of the phone that sent an activity. */
export interface EntrySender {
  session: number;
  timeZone: string;
}

const earlier = (a: string, b: string) => (a < b ? a : b);

/**
 * Returns the precedence of a saved animal form, which decides whether the form may replace values
 * that activities have set. The time of entry is the time when the server receives the form.
 */
export function getPrecedenceOfAnimalForm(timeZone: string): EntryPrecedence {
  const now = new Date().toISOString();
  const time = `${toLocalDay(timeZone, now)} ${now}`;
  return { session: 0, byPhoneClock: time, byServerClock: time };
}

export function getPrecedenceOfActivity(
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

const DAY_LENGTH = 'YYYY-MM-DD'.length;

/**
 * Returns whether an activity or form may replace a value of an animal. `previous` describes the
 * activity or form that has set the value. With `ignoresDay`, only the time of entry counts.
 */
export function hasPrecedence(
  entry: EntryPrecedence,
  previous?: EntryPrecedence,
  ignoresDay = false,
): boolean {
  if (!previous) return true;
  const clock = entry.session === previous.session ? 'byPhoneClock' : 'byServerClock';
  const start = ignoresDay ? DAY_LENGTH : 0;
  return entry[clock].slice(start) >= previous[clock].slice(start);
}
