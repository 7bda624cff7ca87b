import { colors } from '@/constants/colors';
import { morphStatus } from '@/constants/serverIds';
import { device } from '@/platform/device';
import type { ListValue, Task } from '@/store/rows';
import { addDurationTime, formattedDate_YYYY_MM_DD } from '@/utils/dates';

/** A task as the calendar draws it, on the day on which it is due. */
export type CalendarTask = Task & {
  /** "2026-03-05" */
  day: string;
  start: Date;
  end: Date;
};

function shapeTask(task: Task, durations: ListValue[]): CalendarTask {
  const length = durations.find(({ sv_id }) => sv_id === task.durationId)?.description;
  const minutes = Number.parseInt(length ?? '', 10) || 0;
  const start = new Date(task.dueDate);
  const end = addDurationTime(start, minutes);
  return { ...task, day: formattedDate_YYYY_MM_DD(start), start, end };
}

type Period = readonly [from: Date, to: Date];

/** The tasks that are due in a period, its last moment included, earliest first. */
export const getTasksInPeriod = (tasks: Task[], [from, to]: Period, durations: ListValue[] = []) =>
  tasks
    .map((task) => shapeTask(task, durations))
    .filter(({ start }) => start >= from && start <= to)
    .sort((one, other) => one.start.getTime() - other.start.getTime());

/** Whole days: `to` is the last one. */
const days = (year: number, month: number, from: number, to: number): Period => [
  new Date(year, month, from),
  new Date(new Date(year, month, to + 1).getTime() - 1),
];

/** The month, counted from 0, with the days of its neighbours that fill its first and last week. */
export const getMonthGrid = (year: number, month: number): Period =>
  days(year, month, -5, new Date(year, month + 1, 0).getDate() + 6);

/** The week as the device's region counts it. */
export function getWeek(day: Date): Period {
  const first = day.getDate() - ((day.getDay() - device.weekStartsOn + 7) % 7);
  return days(day.getFullYear(), day.getMonth(), first, first + 6);
}

const dayOf = (day: Date): Period =>
  days(day.getFullYear(), day.getMonth(), day.getDate(), day.getDate());

export const isTaskCompleted = ({ taskStatusId }: Task) => taskStatusId === morphStatus.COMPLETED;

/** What lies on an earlier day stands out while it is open. */
export function getTaskColor(task: Task, now = new Date()): string {
  if (Date.parse(task.dueDate) >= dayOf(now)[0].getTime()) return colors.typefaceSecondary;
  return isTaskCompleted(task) ? colors.pastColor : colors.pastTaskColor;
}
