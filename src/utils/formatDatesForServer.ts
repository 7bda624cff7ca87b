import { format } from 'date-fns/format';
import { isValid } from 'date-fns/isValid';
import { type DateValue, parseDateValue } from './parseDates';

// Functions that format dates for the database and the server. The server expects exactly these
// formats.

export const LOCAL_TIME = "yyyy-MM-dd'T'HH:mm:ss";

export const getOnlyDate = (date: DateValue) =>
  format(parseDateValue(date), "yyyy-MM-dd'T'00:00:00");

/** Converts a date to a text in UTC that contains no time zone. Returns invalid dates unchanged. */
export function getDateTimeToUtc<Value extends DateValue>(value: Value) {
  const date = parseDateValue(value);
  return isValid(date)
    ? date.toISOString().slice(0, 19)
    : (value as Extract<Value, null | undefined>);
}

/**
 * Returns the current local time with its difference from UTC, in the format in which the app
 * stores the time of the last download of a database table. The format must not change, because
 * phones have already stored times in this format.
 */
export const getCurrentUtcDateTime = () => new Date().toString();

/**
 * Converts the stored time of a table's last download to a format that the server accepts. The
 * device's time is stored in another format: see `getCurrentUtcDateTime`.
 */
export const convertDownloadTime = (stored: string) =>
  stored.includes('GMT') ? parseDateValue(stored).toISOString() : stored;

/**
 * Converts the times at which database tables were last downloaded to the format that the server
 * expects. Leaves out tables that were never downloaded.
 */
export const convertDates = <Row extends { tableName: string; lastSyncedAt?: string | null }>(
  rows: readonly Row[],
) =>
  rows.flatMap((row) =>
    row.lastSyncedAt && row.tableName !== 'entityType'
      ? [{ ...row, lastSyncedAt: convertDownloadTime(row.lastSyncedAt) }]
      : [],
  );
