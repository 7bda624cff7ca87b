import { colors } from '@/constants/colors';
import { morphStatus } from '@/constants/ids';
import type { ListValue, Task } from '@/store/rows';
import { formattedDate_YYYY_MM_DD } from '@/utils/dates';
import { endOf } from './taskTime';

/** A task as the calendar draws it. */
export type ShapedTask = Task & {
  /** The day on which it begins here: "2026-03-05". */
  day: string;
  start: Date;
  end: Date;
};

function shapeTask(task: Task, start: number, durations?: ListValue[]): ShapedTask {
  return {
    ...task,
    day: formattedDate_YYYY_MM_DD(start),
    start: new Date(start),
    end: new Date(endOf(start, task.durationId, durations)),
  };
}

type Period = readonly [from: Date, to: Date];

/** What begins in a period, its last moment included, earliest first. */
export function tasksBetween(tasks: Task[], [from, to]: Period, durations?: ListValue[]) {
  return tasks
    .map((task) => ({ task, start: Date.parse(task.dueDate) }))
    .filter(({ start }) => start >= from.getTime() && start <= to.getTime())
    .sort((one, other) => one.start - other.start)
    .map(({ task, start }) => shapeTask(task, start, durations));
}

/** Whole days: `to` is the last one. */
const days = (year: number, month: number, from: number, to: number): Period => [
  new Date(year, month, from),
  new Date(new Date(year, month, to + 1).getTime() - 1),
];

/** The month, counted from 0, with the days of its neighbours that fill its first and last week. */
export const monthGrid = (year: number, month: number): Period =>
  days(year, month, -5, new Date(year, month + 1, 0).getDate() + 6);

/** From Sunday to Saturday. */
export function weekOf(day: Date): Period {
  const sunday = day.getDate() - day.getDay();
  return days(day.getFullYear(), day.getMonth(), sunday, sunday + 6);
}

const dayOf = (day: Date): Period =>
  days(day.getFullYear(), day.getMonth(), day.getDate(), day.getDate());

export const isDone = ({ taskStatusId }: Task) => taskStatusId === morphStatus.COMPLETED;

/** What lies on an earlier day stands out while it is open. */
export function taskColor(task: Task, now = new Date()): string {
  if (Date.parse(task.dueDate) >= dayOf(now)[0].getTime()) return colors.typefaceSecondary;
  return isDone(task) ? colors.pastColor : colors.pastTaskColor;
}
