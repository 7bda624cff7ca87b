import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { getPeriodOfWeek } from '@/core/tasks/calendarTasks';
import type { Translate, TranslationKey } from '@/localization/translationKey';

/** English names of the months. Each name is also a translation key. */
const MONTH_LIST = [
  { sv_id: 1, name: 'JAN' },
  { sv_id: 2, name: 'FEB' },
  { sv_id: 3, name: 'MAR' },
  { sv_id: 4, name: 'APR' },
  { sv_id: 5, name: 'MAY' },
  { sv_id: 6, name: 'JUN' },
  { sv_id: 7, name: 'JULY' },
  { sv_id: 8, name: 'AUG' },
  { sv_id: 9, name: 'SEP' },
  { sv_id: 10, name: 'OCT' },
  { sv_id: 11, name: 'NOV' },
  { sv_id: 12, name: 'DEC' },
] as const satisfies readonly { sv_id: number; name: TranslationKey }[];

/** Ids of the calendar's views. */
export const schedulerViewIds = { month: 1, week: 2, day: 3 } as const;
export type SchedulerViewId = (typeof schedulerViewIds)[keyof typeof schedulerViewIds];

/** Returns the date that is one month, week or day later if `by` is 1, or earlier if `by` is -1. */
export function getAdjacentDate(view: SchedulerViewId, day: Date, by: 1 | -1): Date {
  if (view === schedulerViewIds.month) return addMonths(day, by);
  return addDays(day, view === schedulerViewIds.week ? 7 * by : by);
}

/**
 * Returns the name of the month that the calendar shows, such as "MAR 2026". The current week
 * belongs to the current month, and any other week to the month of its first day.
 */
export function getMonthTitle(view: SchedulerViewId, day: Date, now: Date, t: Translate): string {
  const [first, last] = view === schedulerViewIds.week ? getPeriodOfWeek(day) : [day, day];
  const shown = first <= now && now <= last ? now : first;
  const month = MONTH_LIST[shown.getMonth()];
  return `${month ? t(month.name).toUpperCase() : ''} ${shown.getFullYear()}`;
}
