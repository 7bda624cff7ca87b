import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { MONTH_LIST } from '@/constants/selectOptions';
import { getPeriodOfWeek } from '@/core/tasks/calendarTasks';
import type { Translate } from '@/localization/translationKey';

/**
 * Ids of the calendar's views (month, week and day), in the order of the list from which users
 * choose one.
 */
export const schedulerViewIds = { month: 1, week: 2, day: 3 } as const;
export type SchedulerViewId = (typeof schedulerViewIds)[keyof typeof schedulerViewIds];

/** Returns the date that is one month, week or day later if `by` is 1, or earlier if `by` is -1. */
export function getAdjacentDate(view: SchedulerViewId, day: Date, by: 1 | -1): Date {
  if (view === schedulerViewIds.month) return addMonths(day, by);
  return addDays(day, view === schedulerViewIds.week ? 7 * by : by);
}

/**
 * Returns the name of the month that the calendar shows, such as "MAR 2026". A week belongs to the
 * month of its first day.
 */
export function getMonthTitle(view: SchedulerViewId, day: Date, t: Translate): string {
  const first = view === schedulerViewIds.week ? getPeriodOfWeek(day)[0] : day;
  const month = MONTH_LIST[first.getMonth()];
  return `${month ? t(month.name).toUpperCase() : ''} ${first.getFullYear()}`;
}
