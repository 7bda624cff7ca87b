import { languageIn } from '../catalogue/translations';
import { get } from '../http/endpoint';
import type { Ranch } from '../store/ranch';

const MILKING = 25;
const DAY = 24 * 60 * 60 * 1000;

interface Milking {
  at: number;
  animalId: number;
  liters: number;
}

/** The bars of a period: label, first moment and the moment after the last. */
type Bar = [title: string, from: Date, to: Date];

const days = (
  first: Date,
  count: number,
  title: (day: Date, index: number) => string,
  length = 1,
) =>
  Array.from({ length: count }, (_, index): Bar => {
    const from = new Date(first.getTime() + index * length * DAY);
    return [title(from, index), from, new Date(from.getTime() + length * DAY)];
  });

/** Last week, this week, last month, this year: by the numbers that the application gives them. */
const periods = (now: Date, ranch: Ranch): Record<number, Bar[]> => {
  const language = languageIn(ranch.locale);
  const weekday = new Intl.DateTimeFormat(language, { weekday: 'short', timeZone: 'UTC' });
  const monthName = new Intl.DateTimeFormat(language, { month: 'short', timeZone: 'UTC' });
  const [year, month, date] = [now.getUTCFullYear(), now.getUTCMonth(), now.getUTCDate()];
  const monday = new Date(Date.UTC(year, month, date - ((now.getUTCDay() + 6) % 7)));
  const lastMonday = new Date(monday.getTime() - 7 * DAY);
  const months = Array.from({ length: 12 }, (_, index): Bar => {
    const from = new Date(Date.UTC(year, index));
    return [monthName.format(from), from, new Date(Date.UTC(year, index + 1))];
  });
  return {
    1: days(lastMonday, 7, (day) => weekday.format(day)),
    2: days(monday, 7, (day) => weekday.format(day)),
    3: days(
      new Date(Date.UTC(year, month - 1)),
      5,
      (_, index) => `${ranch.say('Week')} ${index + 1}`,
      7,
    ),
    4: months,
  };
};

const sum = (milkings: Milking[]) => milkings.reduce((total, { liters }) => total + liters, 0);
const average = (milkings: Milking[]) => sum(milkings) / (milkings.length || 1);
const rounded = (value: number) => Math.round(value * 10) / 10;

/** Milk is not measured every day: the days that were stand for those that were not. */
const perDay = (milkings: Milking[]) => {
  const days = new Set(milkings.map(({ at }) => Math.floor(at / DAY)));
  return sum(milkings) / (days.size || 1);
};

/** Only days that have come. */
const daysOf = (from: Date, to: Date, now: Date) =>
  Math.max(0, Math.ceil((Math.min(to.getTime(), now.getTime()) - from.getTime()) / DAY));

const milkProduction = (ranch: Ranch, now: Date) => {
  const milkings = ranch.where('activity', 'activityTypeId', MILKING).map(
    ({ animalId, activityDate, own }): Milking => ({
      at: Date.parse(activityDate),
      animalId,
      liters: Number(own.values.milkYield) || 0,
    }),
  );
  const during = (from: Date, to: Date) => {
    const [first, next] = [from.getTime(), to.getTime()];
    return milkings.filter(({ at }) => at >= first && at < next);
  };
  return Object.entries(periods(now, ranch)).flatMap(([filterOption, bars]) => {
    const whole = during(bars[0]?.[1] ?? now, bars.at(-1)?.[2] ?? now);
    const cows = [...Map.groupBy(whole, ({ animalId }) => animalId)]
      .map(([id, own]) => ({ id, liters: average(own) }))
      .sort((one, other) => other.liters - one.liters);
    const usual = perDay(whole);
    /** Weeks and months without any figure get the usual one. */
    const produced = (from: Date, to: Date) => {
      const [measured, days] = [during(from, to), daysOf(from, to, now)];
      return (measured.length === 0 && days > 1 ? usual : perDay(measured)) * days;
    };
    return bars.map(([title, from, to], index) => ({
      id: Number(filterOption) * 100 + index,
      filterOption: Number(filterOption),
      title,
      topPerformingCow: ranch.names('animal').get(cows[0]?.id ?? 0) ?? null,
      topPerformingCowMilkYield: rounded(cows[0]?.liters ?? 0),
      averageMilk: rounded(average(whole)),
      data: [{ value: rounded(produced(from, to)) }],
    }));
  });
};

export const dashboardEndpoints = [
  get('/dashboard/widget/all-milking-widget', { now: true }, ({ ranch, store }) => ({
    data: [{ milkingWidgetDtos: milkProduction(ranch, new Date(store.now())) }],
  })),
];
