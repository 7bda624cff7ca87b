import { format } from 'date-fns/format';
import { isValid } from 'date-fns/isValid';

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/**
 * Parses a day from the filters of a list, which `formatFilterDayInEnglish` has formatted. Returns
 * the start of this day in local time.
 */
function parseFilterDay(text: string) {
  const [, day, name = '', year] = /^(\d{1,2}) (\w{3}), (\d{4})$/.exec(text) ?? [];
  const date = new Date(Number(year), MONTHS.indexOf(name), Number(day));
  return date.getDate() === Number(day) && MONTHS[date.getMonth()] === name
    ? date
    : new Date(Number.NaN);
}

/** Formats a day for the filters of a list, always in English: "05 Mar, 2026". */
export const formatFilterDayInEnglish = (date: Date) => format(date, 'dd MMM, yyyy');

export function parseDate(text: string) {
  const date = parseFilterDay(text);
  return isValid(date) ? date : new Date();
}

/** Returns the start of the first day and the end of the last day of a period, in milliseconds. */
export function getUnixTimestamps([from, to]: readonly [from: string, to: string]) {
  const end = parseFilterDay(to);
  end.setDate(end.getDate() + 1);
  return [parseFilterDay(from).getTime(), end.getTime()] as const;
}
