import { toLocalDay } from '../activities/localTime';
import { parseLanguageCode } from '../catalogue/translations';
import type { RanchStore } from '../store/ranchStore';

const MILKING_ACTIVITY_TYPE = 25;

/** A bar of the milk production chart, with the first and the last day that the bar stands for. */
type Bar = [title: string, firstDay: string, lastDay: string];

const toDayText = (day: Date) => day.toISOString().slice(0, 10);

/**
 * Returns the bars of the four milk production charts by the ids of the charts: last week (1), this
 * week (2), last month (3) and this year (4).
 */
const chartBars = (today: string, ranch: RanchStore): Record<number, Bar[]> => {
  const now = new Date(today);
  const [year, month, date] = [now.getUTCFullYear(), now.getUTCMonth(), now.getUTCDate()];
  const dayInYear = (month: number, date: number) => new Date(Date.UTC(year, month, date));
  const language = parseLanguageCode(ranch.locale);
  const formatDay = (day: Date, options: Intl.DateTimeFormatOptions) =>
    new Intl.DateTimeFormat(language, { ...options, timeZone: 'UTC' }).format(day);
  const createBars = (count: number, createBar: (index: number) => [string, Date, Date]) =>
    Array.from({ length: count }, (_, index): Bar => {
      const [title, first, last] = createBar(index);
      return [title, toDayText(first), toDayText(last)];
    });

  const monday = date - ((now.getUTCDay() + 6) % 7);
  const weekFrom = (first: number) =>
    createBars(7, (index) => {
      const day = dayInYear(month, first + index);
      return [formatDay(day, { weekday: 'short' }), day, day];
    });
  const lastMonthLength = dayInYear(month, 0).getUTCDate();
  return {
    1: weekFrom(monday - 7),
    2: weekFrom(monday),
    3: createBars(Math.ceil(lastMonthLength / 7), (index) => [
      `${ranch.translate('Week')} ${index + 1}`,
      dayInYear(month - 1, 7 * index + 1),
      dayInYear(month - 1, Math.min(7 * index + 7, lastMonthLength)),
    ]),
    4: createBars(12, (index) => {
      const first = dayInYear(index, 1);
      return [formatDay(first, { month: 'short' }), first, dayInYear(index + 1, 0)];
    }),
  };
};

interface Milking {
  day: string;
  animalId: number;
  liters: number;
}

const sum = (milkings: Milking[]) => milkings.reduce((total, { liters }) => total + liters, 0);
const round = (liters: number) => Math.round(liters * 100) / 100;

/**
 * Returns the data of the milk production charts: the liters of milk for each bar, the average per
 * cow and the cow with the most milk.
 */
export const createMilkChartData = (ranch: RanchStore, now: number, timeZone: string) => {
  const localDay = (time: string) => toLocalDay(timeZone, time).slice(0, 10);
  const milkings = ranch.findBy('activity', 'activityTypeId', MILKING_ACTIVITY_TYPE).map(
    ({ animalId, activityDate, own }): Milking => ({
      day: localDay(activityDate),
      animalId,
      liters: Number(own.values.milkYield) || 0,
    }),
  );
  const milkingsBetween = (first = '', last = '') =>
    milkings.filter(({ day }) => day >= first && day <= last);
  const today = localDay(new Date(now).toISOString());
  return Object.entries(chartBars(today, ranch)).flatMap(([filterOption, bars]) => {
    const wholePeriod = milkingsBetween(bars[0]?.[1], bars.at(-1)?.[2]);
    const cows = [...Map.groupBy(wholePeriod, ({ animalId }) => animalId)]
      .map(([id, cowMilkings]) => ({ id, liters: sum(cowMilkings) }))
      .sort((a, b) => b.liters - a.liters);
    const [bestCow] = cows;
    return bars.map(([title, first, last], index) => ({
      id: Number(filterOption) * 100 + index,
      filterOption: Number(filterOption),
      title,
      topPerformingCow: ranch.namesById('animal').get(bestCow?.id ?? 0) ?? null,
      topPerformingCowMilkYield: round(bestCow?.liters ?? 0),
      averageMilk: round(sum(wholePeriod) / (cows.length || 1)),
      data: [{ value: round(sum(milkingsBetween(first, last))) }],
    }));
  });
};
