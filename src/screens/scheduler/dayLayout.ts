import type { CalendarTask } from '@/core/tasks/calendarTasks';
import { groupBy } from '@/utils/objectsAndLists';

/**
 * Height of an hour in the calendar's day and week view, in points. One minute is one point high.
 */
export const HOUR_HEIGHT = 60;
export const DAY_HEIGHT = 24 * HOUR_HEIGHT;

/** Minimum height of a task in the calendar, in points. Users could not read or tap a lower one. */
const MIN_TASK_HEIGHT = 20;

const minuteOf = (time: Date) => time.getHours() * HOUR_HEIGHT + time.getMinutes();

/** Groups the tasks of a day by the hour in which they start. */
export const groupTasksByHour = (tasks: CalendarTask[]) =>
  groupBy(tasks, ({ start }) => start.getHours());

interface PlacedTask {
  task: CalendarTask;
  /** Distance between the task and the top of the calendar day, in points. */
  top: number;
  height: number;
  /**
   * Distance between the task and the left edge of the calendar day, in per cent of the day's
   * width.
   */
  left: number;
  width: number;
}

/**
 * Tasks that don't fit beside others at the same time of day. The calendar shows a button with
 * their number instead.
 */
interface HiddenTasks {
  tasks: CalendarTask[];
  top: number;
  left: number;
}

/**
 * Maximum number of tasks side by side in the calendar. With more, each would be too narrow for
 * text.
 */
const MAX_COLUMNS = 3;

interface Span {
  task: CalendarTask;
  from: number;
  to: number;
}

const spanOf = (task: CalendarTask): Span => {
  const from = Math.min(minuteOf(task.start), DAY_HEIGHT - MIN_TASK_HEIGHT);
  const minutes = (task.end.getTime() - task.start.getTime()) / 60_000;
  // If a task lasts beyond midnight, the calendar draws it only until midnight.
  return { task, from, to: Math.min(from + Math.max(minutes, MIN_TASK_HEIGHT), DAY_HEIGHT) };
};

/**
 * Groups tasks that overlap in time, directly or through other tasks. The tasks of a group are
 * drawn side by side.
 */
function groupOverlapping(spans: Span[]): Span[][] {
  const runs: Span[][] = [];
  let end = 0;
  for (const span of spans) {
    if (span.from >= end) runs.push([]);
    runs.at(-1)?.push(span);
    end = Math.max(end, span.to);
  }
  return runs;
}

/**
 * Puts each task into the leftmost column of the calendar day that is free when the task starts.
 */
function assignColumns(spans: Span[]) {
  const columnEnds: number[] = [];
  const placed = spans.map((span) => {
    const freeColumn = columnEnds.findIndex((end) => end <= span.from);
    const column = freeColumn < 0 ? columnEnds.length : freeColumn;
    columnEnds[column] = span.to;
    return { ...span, column };
  });
  return { placed, columns: columnEnds.length };
}

/**
 * Calculates where the calendar draws the tasks of a day, which must be sorted by start time.
 * Overlapping tasks are placed side by side. If there are too many, the last column shows only the
 * number of the remaining tasks.
 */
export function layoutTasksOfDay(tasks: CalendarTask[]): {
  placed: PlacedTask[];
  hiddenTasks: HiddenTasks[];
} {
  const placed: PlacedTask[] = [];
  const hiddenTasks: HiddenTasks[] = [];
  for (const group of groupOverlapping(tasks.map(spanOf))) {
    const { placed: spans, columns } = assignColumns(group);
    const columnWidth = 100 / Math.min(columns, MAX_COLUMNS);
    const taskColumns = columns > MAX_COLUMNS ? MAX_COLUMNS - 1 : columns;
    for (const { task, from, to, column } of spans) {
      if (column < taskColumns) {
        const position = {
          top: from,
          height: to - from,
          left: column * columnWidth,
          width: columnWidth - 2,
        };
        placed.push({ task, ...position });
        continue;
      }
      const last = hiddenTasks.at(-1);
      if (last && from - last.top < HOUR_HEIGHT) last.tasks.push(task);
      else hiddenTasks.push({ tasks: [task], top: from, left: taskColumns * columnWidth });
    }
  }
  return { placed, hiddenTasks };
}
