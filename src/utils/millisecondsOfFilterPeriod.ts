import { parseFilterDay } from './formatAndParseFilterDays';

/** Returns the start of the first day and the end of the last day of a period, in milliseconds. */
export function getUnixTimestamps([from, to]: readonly [from: string, to: string]) {
  const end = parseFilterDay(to);
  end.setDate(end.getDate() + 1);
  return [parseFilterDay(from).getTime(), end.getTime()] as const;
}
