import { toLocalDay } from '../activities/localTime';
import { parseLanguage } from '../catalogue/translations';
import type { RanchStore } from '../store/ranchStore';

const MILKING = 25;

/** A bar of the chart, with the first and the last of its days. */
type Bar = [title: string, first: string, last: string];

const written = (day: Date) => day.toISOString().slice(0, 10);

/** Last week, this week, last month, this year: by the numbers that the application gives them. */
const periods = (today: string, ranch: RanchStore): Record<number, Bar[]> => {
  const now = new Date(today);
  const [year, month, date] = [now.getUTCFullYear(), now.getUTCMonth(), now.getUTCDate()];
  const dayOf = (month: number, date: number) => new Date(Date.UTC(year, month, date));
  const language = parseLanguage(ranch.locale);
  const name = (day: Date, by: Intl.DateTimeFormatOptions) =>
    new Intl.DateTimeFormat(language, { ...by, timeZone: 'UTC' }).format(day);
  const bars = (count: number, bar: (index: number) => [string, Date, Date]) =>
    Array.from({ length: count }, (_, index): Bar => {
      const [title, first, last] = bar(index);
      return [title, written(first), written(last)];
    });

  const monday = date - ((now.getUTCDay() + 6) % 7);
  const weekFrom = (first: number) =>
    bars(7, (index) => {
      const day = dayOf(month, first + index);
      return [name(day, { weekday: 'short' }), day, day];
    });
  const monthEnd = dayOf(month, 0).getUTCDate();
  return {
    1: weekFrom(monday - 7),
    2: weekFrom(monday),
    3: bars(Math.ceil(monthEnd / 7), (index) => [
      `${ranch.translate('Week')} ${index + 1}`,
      dayOf(month - 1, 7 * index + 1),
      dayOf(month - 1, Math.min(7 * index + 7, monthEnd)),
    ]),
    4: bars(12, (index) => {
      const first = dayOf(index, 1);
      return [name(first, { month: 'short' }), first, dayOf(index + 1, 0)];
    }),
  };
};

interface Milking {
  day: string;
  animalId: number;
  liters: number;
}

const sum = (milkings: Milking[]) => milkings.reduce((total, { liters }) => total + liters, 0);
const rounded = (liters: number) => Math.round(liters * 100) / 100;

/** The milk that was recorded in each bar of each period, and who gave how much of it. */
export const milkChartData = (ranch: RanchStore, now: number, timeZone: string) => {
  const dayAt = (moment: string) => toLocalDay(timeZone, moment).slice(0, 10);
  const milkings = ranch.findBy('activity', 'activityTypeId', MILKING).map(
    ({ animalId, activityDate, own }): Milking => ({
      day: dayAt(activityDate),
      animalId,
      liters: Number(own.values.milkYield) || 0,
    }),
  );
  const during = (first = '', last = '') =>
    milkings.filter(({ day }) => day >= first && day <= last);
  const today = dayAt(new Date(now).toISOString());
  return Object.entries(periods(today, ranch)).flatMap(([filterOption, bars]) => {
    const whole = during(bars[0]?.[1], bars.at(-1)?.[2]);
    const cows = [...Map.groupBy(whole, ({ animalId }) => animalId)]
      .map(([id, own]) => ({ id, liters: sum(own) }))
      .sort((one, other) => other.liters - one.liters);
    const [best] = cows;
    return bars.map(([title, first, last], index) => ({
      id: Number(filterOption) * 100 + index,
      filterOption: Number(filterOption),
      title,
      topPerformingCow: ranch.namesById('animal').get(best?.id ?? 0) ?? null,
      topPerformingCowMilkYield: rounded(best?.liters ?? 0),
      averageMilk: rounded(sum(whole) / (cows.length || 1)),
      data: [{ value: rounded(sum(during(first, last))) }],
    }));
  });
};
