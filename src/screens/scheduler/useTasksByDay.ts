import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import {
  type CalendarTask,
  filterTasksByPeriod,
  getPeriodOfMonthGrid,
} from '@/core/tasks/calendarTasks';
import { getPlannedTasksBetween } from '@/core/tasks/storedTasks';
import { useChoiceListWithDeleted } from '@/store/ranchDataHooks';
import { formattedDate_YYYY_MM_DD } from '@/utils/formatDates';
import { groupBy } from '@/utils/objectsAndLists';
import { openRoute } from '../navigation';

/** Returns the tasks of a day, sorted by start time. */
export type GetTasksOfDay = (day: Date) => CalendarTask[];

const noTasks: CalendarTask[] = [];

/**
 * Reads the tasks for the calendar page of the month that contains `day`. They include the days of
 * the previous and next month that are visible on that page.
 */
export function useTasksByDay(day: Date): GetTasksOfDay {
  const [year, month] = [day.getFullYear(), day.getMonth()];
  const period = getPeriodOfMonthGrid(year, month);
  const { data = [] } = useLocalData(
    () => getPlannedTasksBetween(period),
    `${year} ${month}`,
    useLocalDataVersion(),
  );
  const durations = useChoiceListWithDeleted('TaskEventDuration');
  const byDay = groupBy(filterTasksByPeriod(data, period, durations), (task) => task.day);
  return (date) => byDay.get(formattedDate_YYYY_MM_DD(date)) ?? noTasks;
}

/** Opens the screen of a task, without the properties that only the calendar needs. */
export const openTask = ({ day: _day, start: _start, end: _end, ...event }: CalendarTask) =>
  openRoute('CalendarEvent', { event });
