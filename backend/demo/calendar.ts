const DAY = 24 * 60 * 60 * 1000;
const HOUR = DAY / 24;

/** The demo ranch keeps the clock of Wisconsin. */
export const RANCH_TIME_ZONE = 'America/Chicago';

/** Days counted from today: -1 was yesterday. */
export const createDemoCalendar = (now: number) => {
  const today = Math.floor(now / DAY) * DAY;
  const at = (day: number, hour = 10) => today + day * DAY + (hour + 6) * HOUR;
  const year = (day: number) => new Date(today + day * DAY).getUTCFullYear();
  return {
    at,
    year,
    /** A moment of working hours, as the application sends it. */
    utc: (day: number, hour?: number) => new Date(at(day, hour)).toISOString(),
    /** A day, as animals keep their dates. */
    date: (day: number) => `${new Date(today + day * DAY).toISOString().slice(0, 10)}T00:00:00`,
    /** UTC without saying so, as tasks keep their times. */
    clock: (day: number, hour: number) => new Date(at(day, hour)).toISOString().slice(0, 19),
  };
};

export type DemoCalendar = ReturnType<typeof createDemoCalendar>;
