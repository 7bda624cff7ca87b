const formats = new Map<string, Intl.DateTimeFormat>();

const formatOf = (timeZone: string) => {
  let format = formats.get(timeZone);
  if (!format) {
    // Swedes write "2026-05-31 14:05:00".
    format = new Intl.DateTimeFormat('sv-SE', {
      timeZone,
      dateStyle: 'short',
      timeStyle: 'medium',
    });
    formats.set(timeZone, format);
  }
  return format;
};

/** What clocks in a zone show at a moment. */
const toLocalTime = (timeZone: string, moment: number) =>
  formatOf(timeZone).format(moment).replace(' ', 'T');

/** The day in a zone, as animals keep their dates. */
export const toLocalDay = (timeZone: string, date: string) =>
  date.endsWith('Z') ? `${toLocalTime(timeZone, Date.parse(date)).slice(0, 10)}T00:00:00` : date;

/** The moment at which clocks in a zone show a time. */
export const fromLocalTime = (timeZone: string, date: string) => {
  if (date.endsWith('Z')) return Date.parse(date);
  const asUtc = Date.parse(`${date}Z`);
  const ahead = (moment: number) => Date.parse(`${toLocalTime(timeZone, moment)}Z`) - moment;
  // Clocks may have changed between the two.
  return asUtc - ahead(asUtc - ahead(asUtc));
};
