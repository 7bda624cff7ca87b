import type { CalendarTask } from '@/core/tasks/calendarTasks';
import { groupBy } from '@/utils/groupBy';

/** In the views of a day and a week one minute is one point high. */
export const HOUR_HEIGHT = 60;
export const DAY_HEIGHT = 24 * HOUR_HEIGHT;

/** What is shorter could neither be read nor hit. */
const LEAST = 20;

const minuteOf = (time: Date) => time.getHours() * HOUR_HEIGHT + time.getMinutes();

/** The tasks of a day by the hour in which they begin. */
export const groupByHour = (tasks: CalendarTask[]) =>
  groupBy(tasks, ({ start }) => start.getHours());

interface Placed {
  task: CalendarTask;
  /** In minutes of the day. */
  top: number;
  height: number;
  /** In hundredths of the width. */
  left: number;
  width: number;
}

/** Tasks that begin within an hour of one another and find no room beside the others. */
interface Crowded {
  tasks: CalendarTask[];
  top: number;
  left: number;
}

/** More columns than these would be too narrow for a word. */
const MOST_COLUMNS = 3;

interface Span {
  task: CalendarTask;
  from: number;
  to: number;
}

const spanOf = (task: CalendarTask): Span => {
  const from = Math.min(minuteOf(task.start), DAY_HEIGHT - LEAST);
  const minutes = (task.end.getTime() - task.start.getTime()) / 60_000;
  // What lasts beyond midnight ends with the day.
  return { task, from, to: Math.min(from + Math.max(minutes, LEAST), DAY_HEIGHT) };
};

/** Spans that touch one another, directly or through others: they share the width. */
function together(spans: Span[]): Span[][] {
  const runs: Span[][] = [];
  let end = 0;
  for (const span of spans) {
    if (span.from >= end) runs.push([]);
    runs.at(-1)?.push(span);
    end = Math.max(end, span.to);
  }
  return runs;
}

/** Each span in the first column that is free again. */
function inColumns(spans: Span[]) {
  const free: number[] = [];
  const placed = spans.map((span) => {
    const found = free.findIndex((end) => end <= span.from);
    const column = found < 0 ? free.length : found;
    free[column] = span.to;
    return { ...span, column };
  });
  return { placed, columns: free.length };
}

/**
 * Where the tasks of a day stand, given earliest first: side by side when they overlap. Where too many
 * would share the width, the last column tells how many more there are.
 */
export function layoutDay(tasks: CalendarTask[]): { placed: Placed[]; crowded: Crowded[] } {
  const placed: Placed[] = [];
  const crowded: Crowded[] = [];
  for (const run of together(tasks.map(spanOf))) {
    const { placed: spans, columns } = inColumns(run);
    const share = 100 / Math.min(columns, MOST_COLUMNS);
    const room = columns > MOST_COLUMNS ? MOST_COLUMNS - 1 : columns;
    for (const { task, from, to, column } of spans) {
      if (column < room) {
        const place = { top: from, height: to - from, left: column * share, width: share - 2 };
        placed.push({ task, ...place });
        continue;
      }
      const last = crowded.at(-1);
      if (last && from - last.top < HOUR_HEIGHT) last.tasks.push(task);
      else crowded.push({ tasks: [task], top: from, left: room * share });
    }
  }
  return { placed, crowded };
}
