import type { ShapedTask } from '@/core/tasks/taskShape';
import { groupBy } from '@/utils/groupBy';

/** In the views of a day and a week one minute is one point high. */
export const HOUR = 60;
export const DAY = 24 * HOUR;

/** What is shorter could neither be read nor hit. */
const LEAST = 20;

const minuteOf = (time: Date) => time.getHours() * HOUR + time.getMinutes();

/** The tasks of a day by the hour in which they begin. */
export const groupByHour = (tasks: ShapedTask[]) => groupBy(tasks, ({ start }) => start.getHours());

export interface Placed {
  task: ShapedTask;
  /** In minutes of the day. */
  top: number;
  height: number;
  /** In hundredths of the width. */
  left: number;
  width: number;
}

/**
 * Where the tasks of a day stand, given earliest first. Those that overlap share the width: a task is
 * as narrow as it has others beside it, and takes the first column that is free again.
 */
export function layoutDay(tasks: ShapedTask[]): Placed[] {
  const spans = tasks.map(({ start, end }) => {
    const from = Math.min(minuteOf(start), DAY - LEAST);
    const minutes = (end.getTime() - start.getTime()) / 60_000;
    // What lasts beyond midnight ends with the day.
    return { from, to: Math.min(from + Math.max(minutes, LEAST), DAY) };
  });
  /** When each column is free again. */
  const columns: number[] = [];
  return tasks.map((task, at) => {
    const { from, to } = spans[at] as (typeof spans)[number];
    const place = { task, top: from, height: to - from };
    const beside = spans.filter(
      (other, index) => index !== at && other.from < to && other.to > from,
    );
    if (beside.length === 0) return { ...place, left: 0, width: 98 };
    const free = columns.findIndex((end) => end <= from);
    const column = free < 0 ? columns.length : free;
    columns[column] = to;
    const share = 100 / (beside.length + 1);
    return { ...place, left: column * share, width: share - 2 };
  });
}
