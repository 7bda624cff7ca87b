const formats = new Map<string, Intl.DateTimeFormat>();

const formatOf = (timeZone: string) => {
  let format = formats.get(timeZone);
  if (!format) {
    // Dates are formatted in Swedish, because that format is nearly ISO 8601: "2026-05-31
    // 14:05:00".
    format = new Intl.DateTimeFormat('sv-SE', {
      timeZone,
      dateStyle: 'short',
      timeStyle: 'medium',
    });
    formats.set(timeZone, format);
  }
  return format;
};

/** Converts a timestamp to the local time in a time zone, such as "2026-05-31T14:05:00". */
const toLocalTime = (timeZone: string, timestamp: number) =>
  formatOf(timeZone).format(timestamp).replace(' ', 'T');

/** Converts a UTC time to the calendar day in a time zone, such as "2026-05-31T00:00:00". */
export const toLocalDay = (timeZone: string, date: string) =>
  date.endsWith('Z') ? `${toLocalTime(timeZone, Date.parse(date)).slice(0, 10)}T00:00:00` : date;

/** Converts a local time in a time zone to a timestamp. Dates that end with "Z" are read as UTC. */
export const localTimeToTimestamp = (timeZone: string, date: string) => {
  if (date.endsWith('Z')) return Date.parse(date);
  const asUtc = Date.parse(`${date}Z`);
  const offset = (timestamp: number) =>
    Date.parse(`${toLocalTime(timeZone, timestamp)}Z`) - timestamp;
  // Calculates the time zone's UTC offset twice: first for `date` read as UTC, which is some hours
  // off, then for the corrected time. The first offset can be wrong if daylight saving time begins
  // or ends within these hours.
  return asUtc - offset(asUtc - offset(asUtc));
};
