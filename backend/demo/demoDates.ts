const DAY = 24 * 60 * 60 * 1000;
const HOUR = DAY / 24;

/** Time zone of the demo ranch, which is in Wisconsin. */
export const RANCH_TIME_ZONE = 'America/Chicago';

/**
 * Returns functions that convert a day of the demo ranch to the date formats of the API. Days are
 * numbers relative to today: yesterday is -1.
 */
export const createDemoDateConverters = (now: number) => {
  const today = Math.floor(now / DAY) * DAY;
  const timestamp = (day: number, hour = 10) => today + day * DAY + (hour + 6) * HOUR;
  return {
    timestamp,
    /**
     * Returns the year of birth on the ear tag of an animal that was born on this day. It does not
     * depend on today's date, so that the demo ranch has the same ear tags in each year.
     */
    yearOnEarTag: (day: number) => new Date(Date.UTC(2026, 11, 31) + day * DAY).getUTCFullYear(),
    /**
     * Returns a time in UTC, such as "2026-05-31T14:00:00.000Z". `hour` is an hour in the ranch's
     * time zone.
     */
    utc: (day: number, hour?: number) => new Date(timestamp(day, hour)).toISOString(),
    /** Returns a calendar day, such as "2026-05-31T00:00:00". */
    date: (day: number) => `${new Date(today + day * DAY).toISOString().slice(0, 10)}T00:00:00`,
    /** Returns a time in UTC without the "Z", which is the format of the dates of tasks. */
    utcWithoutZone: (day: number, hour: number) =>
      new Date(timestamp(day, hour)).toISOString().slice(0, 19),
  };
};

export type DemoDateConverters = ReturnType<typeof createDemoDateConverters>;
