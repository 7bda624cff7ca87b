import { useDataVersion } from '@/components/hooks/useDataVersion';
import { useRead } from '@/components/hooks/useRead';
import { type CalendarTask, monthGrid, tasksBetween } from '@/core/tasks/calendarTasks';
import { getTasksDue } from '@/core/tasks/records';
import { useListWithDeleted } from '@/store/hooks';
import { formattedDate_YYYY_MM_DD } from '@/utils/dates';
import { groupBy } from '@/utils/groupBy';
import { openRoute } from '../navigation';

/** What is planned on a day, earliest first. */
export type GetTasksOfDay = (day: Date) => CalendarTask[];

const none: CalendarTask[] = [];

/** The tasks of the month in which a day lies, and of the days that fill its first and last week. */
export function useTasks(day: Date): GetTasksOfDay {
  const [year, month] = [day.getFullYear(), day.getMonth()];
  const period = monthGrid(year, month);
  const { data = [] } = useRead(() => getTasksDue(period), `${year} ${month}`, useDataVersion());
  const durations = useListWithDeleted('TaskEventDuration');
  const byDay = groupBy(tasksBetween(data, period, durations), (task) => task.day);
  return (wanted) => byDay.get(formattedDate_YYYY_MM_DD(wanted)) ?? none;
}

/** The screen of a task gets the task alone, without what is drawn here. */
export const openTask = ({ day: _day, start: _start, end: _end, ...event }: CalendarTask) =>
  openRoute('CalendarEvent', { event });
