import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { MONTH_LIST } from '@/constants/selectOptions';
import { weekOf } from '@/core/tasks/calendarTasks';
import type { Translate } from '@/localization/translationKey';

/** How the scheduler is looked at, by the numbers of its list of choices. */
export const schedulerViewIds = { month: 1, week: 2, day: 3 } as const;
export type SchedulerViewId = (typeof schedulerViewIds)[keyof typeof schedulerViewIds];

/** The day to which a step of one month, week or day leads. */
export function moveByPeriod(view: SchedulerViewId, day: Date, by: 1 | -1): Date {
  if (view === schedulerViewIds.month) return addMonths(day, by);
  return addDays(day, view === schedulerViewIds.week ? 7 * by : by);
}

/** "MAR 2026": the month that is shown; a week belongs to that of its first day. */
export function periodName(view: SchedulerViewId, day: Date, t: Translate): string {
  const first = view === schedulerViewIds.week ? weekOf(day)[0] : day;
  const month = MONTH_LIST[first.getMonth()];
  return `${month ? t(month.name).toUpperCase() : ''} ${first.getFullYear()}`;
}
