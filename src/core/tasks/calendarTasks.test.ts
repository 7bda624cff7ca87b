import { device } from '@/platform/device';
import type { Task } from '@/store/recordTypes';
import {
  filterTasksByPeriod,
  getPeriodOfMonthGrid,
  getPeriodOfWeek,
  getTaskColor,
} from './calendarTasks';

const due = (name: string, year: number, month: number, day: number, hour = 0, minute = 0) =>
  ({
    name,
    durationId: 7,
    dueDate: new Date(year, month - 1, day, hour, minute).toISOString(),
  }) as Task;
const durations = [{ sv_id: 7, description: '90' }] as never;

test.each([
  ['the grid of a month', getPeriodOfMonthGrid(2026, 4), [2026, 4, 25, 0], [2026, 6, 6, 23, 59]],
  [
    'the week of a Sunday',
    getPeriodOfWeek(new Date(2026, 4, 31, 9)),
    [2026, 5, 31, 0],
    [2026, 6, 6, 23, 59],
  ],
  [
    'the week of a Saturday',
    getPeriodOfWeek(new Date(2026, 0, 3, 9)),
    [2025, 12, 28, 0],
    [2026, 1, 3, 23, 59],
  ],
] as const)('%s includes tasks in its first and last minute', (_, period, first, last) => {
  const [year, month, day, hour, minute] = last;
  const tasks = [
    due('after', year, month, day + 1),
    due('last', year, month, day, hour, minute),
    due('first', first[0], first[1], first[2]),
    due('before', first[0], first[1], first[2], -2),
  ];
  expect(filterTasksByPeriod(tasks, period, durations).map(({ name }) => name)).toEqual([
    'first',
    'last',
  ]);
});

test('a week starts on the weekday of the device’s region', () => {
  const monday = jest.replaceProperty(device, 'weekStartsOn', 1);
  const weeks = [31, 25].map((day) => getPeriodOfWeek(new Date(2026, 4, day, 9))[0]);
  monday.restore();
  expect(weeks).toEqual([new Date(2026, 4, 25), new Date(2026, 4, 25)]);
});

test('a task that lasts beyond midnight is shown on its due day only', () => {
  const calendarTasks = filterTasksByPeriod(
    [due('early', 2026, 5, 6, 0, 10), due('late', 2026, 5, 5, 23)],
    getPeriodOfWeek(new Date(2026, 4, 5)),
    durations,
  );
  expect(calendarTasks).toMatchObject([
    { name: 'late', day: '2026-05-05', end: new Date(2026, 4, 6, 0, 30) },
    { name: 'early', day: '2026-05-06' },
  ]);
});

test('only tasks of earlier days change their colour', () => {
  const now = new Date(2026, 4, 5, 12);
  const colors = [
    due('', 2026, 5, 5),
    due('', 2026, 5, 4),
    { ...due('', 2026, 5, 4), taskStatusId: 3 },
  ];
  expect(colors.map((task) => getTaskColor(task, now))).toEqual(['#44A0DD', '#F4B133', '#808080']);
});
