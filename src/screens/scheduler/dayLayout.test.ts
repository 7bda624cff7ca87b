import type { CalendarTask } from '@/core/tasks/calendarTasks';
import { layoutTasksOfDay } from './dayLayout';

const at = (time: string, day = 5) => {
  const [hour, minute] = time.split(':').map(Number);
  return new Date(2026, 2, day, hour, minute);
};
const task = ([from, to]: string[], day = 5) =>
  ({ start: at(from as string), end: at(to as string, day) }) as CalendarTask;

test.each([
  ['alone', [['09:00', '10:00']], [[0, 98]]],
  [
    'side by side',
    [
      ['09:00', '10:00'],
      ['09:00', '10:00'],
    ],
    [
      [0, 48],
      [50, 48],
    ],
  ],
  [
    'one after the other',
    [
      ['09:00', '10:00'],
      ['10:00', '11:00'],
    ],
    [
      [0, 98],
      [0, 98],
    ],
  ],
  [
    'in a chain',
    [
      ['09:00', '10:00'],
      ['09:30', '10:30'],
      ['10:00', '11:00'],
    ],
    [
      [0, 48],
      [50, 48],
      [0, 48],
    ],
  ],
])('tasks share the width when they are %s', (_, times, expected) => {
  const { placed } = layoutTasksOfDay(times.map((span) => task(span)));
  expect(placed.map(({ left, width }) => [Math.floor(left), Math.floor(width)])).toEqual(expected);
});

test('a task without a duration has a minimum height, and a task beyond midnight ends with the day', () => {
  const { placed } = layoutTasksOfDay([
    task(['09:00', '09:00']),
    task(['22:00', '23:00']),
    task(['23:30', '07:30'], 6),
  ]);
  const [short, , late] = placed;
  expect(short).toMatchObject({ top: 540, height: 20 });
  expect(late).toMatchObject({ top: 1410, height: 30, width: 98 });
});

test('short tasks do not cover a long one beside them', () => {
  const { placed } = layoutTasksOfDay(
    [
      ['08:00', '08:30'],
      ['08:00', '12:00'],
      ['09:00', '09:30'],
      ['10:00', '10:30'],
    ].map((span) => task(span)),
  );
  expect(placed.map(({ left }) => left)).toEqual([0, 50, 0, 0]);
});

test('of five tasks at the same hour, two are shown and the others are counted', () => {
  const until13 = (time: string) => task([time, '13:00']);
  const { placed, hiddenTasks } = layoutTasksOfDay(
    ['11:00', '11:00', '11:00', '11:10', '11:30'].map(until13),
  );
  expect(placed.map(({ left, width }) => [Math.round(left), Math.round(width)])).toEqual([
    [0, 31],
    [33, 31],
  ]);
  expect(hiddenTasks).toMatchObject([{ top: 660, tasks: { length: 3 } }]);
});
