import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { MONTH_LIST } from '@/constants/options';
import { weekOf } from '@/core/tasks/calendarTasks';
import type { Translate } from '@/localization/translationKey';

/** How the scheduler is looked at, by the numbers of its list of choices. */
export const VIEW = { month: 1, week: 2, day: 3 } as const;
export type View = (typeof VIEW)[keyof typeof VIEW];

/** The day to which a step of one month, week or day leads. */
export function step(view: View, day: Date, by: 1 | -1): Date {
  if (view === VIEW.month) return addMonths(day, by);
  return addDays(day, view === VIEW.week ? 7 * by : by);
}

/** "MAR 2026": the month that is shown; a week belongs to that of its first day. */
export function periodName(view: View, day: Date, t: Translate): string {
  const first = view === VIEW.week ? weekOf(day)[0] : day;
  const month = MONTH_LIST[first.getMonth()];
  return `${month ? t(month.name).toUpperCase() : ''} ${first.getFullYear()}`;
}
