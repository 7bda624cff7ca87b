import { colors } from '@/constants/colors';
import { morphStatus } from '@/constants/tasks';
import { device } from '@/platform/device';
import type { ListValue, Task } from '@/store/recordTypes';
import { addDurationTime } from '@/utils/dateArithmetic';
import { formattedDate_YYYY_MM_DD } from '@/utils/formatDates';

/** A task with the day and the times at which the calendar shows it. */
export type CalendarTask = Task & {
  /** The day on which the task is due, such as "2026-03-05". */
  day: string;
  start: Date;
  end: Date;
};

function toCalendarTask(task: Task, durations: ListValue[]): CalendarTask {
  const duration = durations.find(({ sv_id }) => sv_id === task.durationId)?.description;
  const minutes = Number.parseInt(duration ?? '', 10) || 0;
  const start = new Date(task.dueDate);
  const end = addDurationTime(start, minutes);
  return { ...task, day: formattedDate_YYYY_MM_DD(start), start, end };
}

type Period = readonly [from: Date, to: Date];

/**
 * Returns the tasks that are due in a period, earliest first. The first and the last moment belong
 * to the period.
 */
export const filterTasksByPeriod = (
  tasks: Task[],
  [from, to]: Period,
  durations: ListValue[] = [],
) =>
  tasks
    .map((task) => toCalendarTask(task, durations))
    .filter(({ start }) => start >= from && start <= to)
    .sort((one, other) => one.start.getTime() - other.start.getTime());

/** Returns the period from the start of the day `from` to the end of the day `to`. */
const dayRange = (year: number, month: number, from: number, to: number): Period => [
  new Date(year, month, from),
  new Date(new Date(year, month, to + 1).getTime() - 1),
];

/**
 * Returns a month (0 is January) with six days before and after it, because the first and last week
 * of the month view contain days of the neighbouring months.
 */
export const getPeriodOfMonthGrid = (year: number, month: number): Period =>
  dayRange(year, month, -5, new Date(year, month + 1, 0).getDate() + 6);

/**
 * Returns the week that contains a day. The region that is set on the device decides on which
 * weekday the week starts.
 */
export function getPeriodOfWeek(day: Date): Period {
  const first = day.getDate() - ((day.getDay() - device.weekStartsOn + 7) % 7);
  return dayRange(day.getFullYear(), day.getMonth(), first, first + 6);
}

const getWholeDay = (day: Date): Period =>
  dayRange(day.getFullYear(), day.getMonth(), day.getDate(), day.getDate());

export const isTaskCompleted = ({ taskStatusId }: Task) => taskStatusId === morphStatus.COMPLETED;

/**
 * Returns the colour in which the calendar shows a task. Open tasks that were due before today are
 * highlighted.
 */
export function getTaskColor(task: Task, now: Date): string {
  if (Date.parse(task.dueDate) >= getWholeDay(now)[0].getTime()) return colors.typefaceSecondary;
  return isTaskCompleted(task) ? colors.pastColor : colors.pastTaskColor;
}
