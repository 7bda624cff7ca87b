import { t } from '@/localization/i18n';
import { setTimeZone, timeZones } from '../../tests/helpers/timeZones';
import { calculateAge, formatRelativeTime, timeDifference } from './ageAndTimeAgoTexts';
import { getDate, getDateAddedCurrentTime, timeDifferenceMinutes } from './dateArithmetic';
import { formatFilterDayInEnglish, getUnixTimestamps, parseDate } from './filterDays';
import {
  formatDate,
  formatDate_MMM_YY,
  getClockTime,
  getOnlyShortMonth,
  getSplitedDateTime,
  setDateLanguage,
  timestampToDateTime,
} from './formatDates';
import {
  convertDates,
  getCurrentUtcDateTime,
  getDateTimeToUtc,
  getOnlyDate,
} from './formatDatesForServer';
import { convertTimeFormat, formatTime } from './formatDurationsForAnalytics';
import { convertToLocalTimezone, parseDateValue } from './parseDates';

/** Returns a local time on Tuesday, 5 March 2024. */
const local = (hour: number, minute = 0, second = 0) =>
  new Date(2024, 2, 5, hour, minute, second).getTime();

describe.each(timeZones)('in %s', (zone) => {
  beforeAll(() => setTimeZone(zone));
  afterAll(() => setTimeZone());
  afterEach(() => jest.useRealTimers());

  it('has the expected offset', () => {
    const offset = { 'Etc/GMT+5': 300, UTC: 0, 'Etc/GMT-5': -300, 'America/Denver': 420 }[zone];
    expect(new Date(2024, 0, 1).getTimezoneOffset()).toBe(offset);
  });

  it.each([
    ['2024-03-05T10:20:30.5Z', Date.UTC(2024, 2, 5, 10, 20, 30, 500)],
    ['2024-03-05T10:20:30.1234567+02:00', Date.UTC(2024, 2, 5, 8, 20, 30, 123)],
    ['2024-03-05', Date.UTC(2024, 2, 5)],
    [1709634030000, 1709634030000],
    ['2024-02-30', Number.NaN],
    ['March 5', Number.NaN],
    ['5', Number.NaN],
    ['', Number.NaN],
    [null, Number.NaN],
  ])('reads %s', (value, instant) => {
    expect(parseDateValue(value).getTime()).toBe(instant);
  });

  it.each(['2024-03-05T10:20:30', '2024-03-05 10:20:30'])('reads %s as local', (text) => {
    expect(parseDateValue(text).getTime()).toBe(local(10, 20, 30));
  });

  it('parses stored watermarks and converts them to UTC', () => {
    jest.useFakeTimers({ now: Date.UTC(2024, 6, 1, 3, 4, 5) });
    const mark = getCurrentUtcDateTime();
    expect(getDateTimeToUtc(mark)).toBe('2024-07-01T03:04:05');
    expect(
      convertDates([
        { tableName: 'animal', lastSyncedAt: '1970-01-01T00:00:00Z' },
        { tableName: 'ranch', lastSyncedAt: mark },
        { tableName: 'batches', lastSyncedAt: '2024-07-01T03:04:05' },
        { tableName: 'entityType', lastSyncedAt: mark },
        { tableName: 'forms', lastSyncedAt: '' },
      ]).map(({ lastSyncedAt }) => lastSyncedAt),
    ).toEqual(['1970-01-01T00:00:00Z', '2024-07-01T03:04:05.000Z', '2024-07-01T03:04:05']);
  });

  it.each([
    ['just after midnight', 0, 0],
    ['at noon', 12, 0],
    ['late in the evening', 23, 59],
  ])('shows the same day %s', (_, hour, minute) => {
    const instant = local(hour, minute);
    expect(formatDate(instant)).toBe('05 Mar, 2024');
    expect(timestampToDateTime(instant)).toBe('05 Mar, 2024');
    expect(getOnlyDate(instant)).toBe('2024-03-05T00:00:00');
    expect(getOnlyShortMonth(instant)).toBe('Tue');
  });

  it.each([
    ['just after midnight', 0, 0],
    ['in the afternoon', 15, 7],
    ['late in the evening', 23, 30],
  ])('records a picked day with the time %s', (_, hour, minute) => {
    jest.useFakeTimers({ now: new Date(2024, 2, 9, hour, minute, 9, 750) });
    const picked = getDate(local(3));
    const time = [hour, minute, 9].map((part) => String(part).padStart(2, '0')).join(':');

    expect(getDateAddedCurrentTime(picked)).toBe(`2024-03-05T${time}`);
  });

  it.each(['2024-03-05T00:30:00', '2024-07-05T23:30:00', '2024-03-10T02:30:00'])(
    'moves the server time %s to the local clock',
    (text) => {
      const instant = Date.parse(`${text}Z`);
      expect(convertToLocalTimezone(text).getTime()).toBe(instant);
    },
  );

  it('converts a picked range to its first and last midnight, also when clocks change', () => {
    expect(getUnixTimestamps(['09 Mar, 2024', '10 Mar, 2024'])).toEqual([
      new Date(2024, 2, 9).getTime(),
      new Date(2024, 2, 11).getTime(),
    ]);
    expect(getUnixTimestamps(['31 Feb, 2024', 'soon'])).toEqual([Number.NaN, Number.NaN]);
  });

  it.each([
    [[2021, 7, 5], '2y'],
    [[2023, 7, 2], '7m'],
    [[2024, 1, 22], '12d'],
    [[2024, 2, 5, 7], '1d'],
    [[2024, 2, 5, 13], '1d'],
    [[2024, 2, 6], 'N/A'],
  ])('returns the age of an animal born %j', (born, age) => {
    const [year = 0, month = 0, ...rest] = born;
    expect(calculateAge(new Date(year, month, ...rest), local(12), t)).toBe(age);
  });
});

it.each(['2024-03-05T10:00:00', '2024-03-05T10:00:00Z', '2024-03-05T03:00:00-07:00'])(
  'formats how long ago %s was, in any time zone',
  (stamp) => {
    setTimeZone('America/Denver');
    jest.useFakeTimers({ now: Date.parse('2024-03-05T13:00:00Z') });
    expect(formatRelativeTime(stamp)).toBe('about 3 hours ago');
    jest.useRealTimers();
    setTimeZone();
  },
);

it.each([
  ['2026-11-01T07:50:00Z', '2026-11-01T08:11:00Z', '21 minutes ago'],
  ['2026-03-08T08:50:00Z', '2026-03-08T09:11:00Z', '21 minutes ago'],
  ['2026-03-07T12:00:00Z', '2026-03-08T10:00:00Z', 'about 22 hours ago'],
  ['2026-03-08T09:11:00Z', '2026-03-08T08:50:00Z', 'in 21 minutes'],
])('formats the time from %s to %s although clocks change in between', (then, now, words) => {
  setTimeZone('America/Denver');
  expect(timeDifference(then, now)).toBe(words);
  setTimeZone();
});

describe.each([
  ['es', '05 mar 2024', 'Marzo de 2024', 'mar', '05:00 PM', 'hace 3 días'],
  ['fr', '05 mars 2024', 'Mars 2024', 'mar', '17:00', 'il y a 3 jours'],
  ['pt-BR', '05 mar 2024', 'Março de 2024', 'ter', '17:00', 'há 3 dias'],
  ['de', '05 Mar, 2024', 'March 2024', 'Tue', '05:00 PM', '3 days ago'],
])('in the language %s', (locale, day, month, weekday, clock, ago) => {
  beforeAll(() => setDateLanguage(locale));
  afterAll(() => setDateLanguage());

  it('formats dates in that language, or in English', () => {
    const then = local(17);
    expect([
      formatDate(then),
      formatDate_MMM_YY(then),
      getOnlyShortMonth(then),
      getClockTime(then),
      timeDifference(then, local(17) + 3 * 86_400_000),
    ]).toEqual([day, month, weekday, clock, ago]);
  });

  it('stores the days of a filter in English', () => {
    const filterDay = formatFilterDayInEnglish(new Date(local(17)));
    expect(filterDay).toBe('05 Mar, 2024');
    expect(parseDate(filterDay)).toEqual(new Date(2024, 2, 5));
  });
});

it('returns an empty text for an invalid date', () => {
  expect(formatDate(undefined)).toBe('');
  expect(timestampToDateTime(0)).toBe('');
  expect(getSplitedDateTime('soon')).toBe('');
  expect(formatRelativeTime(null)).toBe('');
  expect(getDateTimeToUtc('soon')).toBe('soon');
  expect(timeDifferenceMinutes('soon', 0)).toBeNaN();
});

it('formats durations', () => {
  expect(convertTimeFormat(0, 125_500)).toBe('2 minutes and 5 seconds.');
  jest.useFakeTimers({ now: 0 });
  expect(formatTime(-(25 * 3600 + 61) * 1000)).toBe('01:01:01');
  jest.useRealTimers();
});
