import { useFresh } from '@/components/hooks/useFresh';
import { useRead } from '@/components/hooks/useRead';
import { getTasksDue } from '@/core/tasks/records';
import { monthGrid, type ShapedTask, tasksBetween } from '@/core/tasks/taskShape';
import { useWholeList } from '@/store/hooks';
import { formattedDate_YYYY_MM_DD } from '@/utils/dates';
import { groupBy } from '@/utils/groupBy';
import { openRoute } from '../navigation';

/** What is planned on a day, earliest first. */
export type TasksOf = (day: Date) => ShapedTask[];

const none: ShapedTask[] = [];

/** The tasks of the month in which a day lies, and of the days that fill its first and last week. */
export function useTasks(day: Date): TasksOf {
  const [year, month] = [day.getFullYear(), day.getMonth()];
  const period = monthGrid(year, month);
  const { data = [] } = useRead(() => getTasksDue(period), `${year} ${month}`, useFresh());
  const durations = useWholeList('TaskEventDuration');
  const byDay = groupBy(tasksBetween(data, period, durations), (task) => task.day);
  return (wanted) => byDay.get(formattedDate_YYYY_MM_DD(wanted)) ?? none;
}

/** The screen of a task gets the task alone, without what is drawn here. */
export const openTask = ({ day: _day, start: _start, end: _end, ...event }: ShapedTask) =>
  openRoute('CalendarEvent', { event });
