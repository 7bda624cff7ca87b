import type { CalendarTask } from '@/core/tasks/calendarTasks';
import { layoutDay } from './dayLayout';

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
])('tasks that stand %s share the width', (_, times, expected) => {
  const { placed } = layoutDay(times.map((span) => task(span)));
  expect(placed.map(({ left, width }) => [Math.floor(left), Math.floor(width)])).toEqual(expected);
});

test('what takes no time can be read, and what lasts beyond midnight ends with the day', () => {
  const { placed } = layoutDay([
    task(['09:00', '09:00']),
    task(['22:00', '23:00']),
    task(['23:30', '07:30'], 6),
  ]);
  const [short, , late] = placed;
  expect(short).toMatchObject({ top: 540, height: 20 });
  expect(late).toMatchObject({ top: 1410, height: 30, width: 98 });
});

test('a long task is covered by none of the short ones beside it', () => {
  const { placed } = layoutDay(
    [
      ['08:00', '08:30'],
      ['08:00', '12:00'],
      ['09:00', '09:30'],
      ['10:00', '10:30'],
    ].map((span) => task(span)),
  );
  expect(placed.map(({ left }) => left)).toEqual([0, 50, 0, 0]);
});

test('five tasks at one hour keep blocks that can be read; the rest is told by its number', () => {
  const until13 = (time: string) => task([time, '13:00']);
  const { placed, crowded } = layoutDay(['11:00', '11:00', '11:00', '11:10', '11:30'].map(until13));
  expect(placed.map(({ left, width }) => [Math.round(left), Math.round(width)])).toEqual([
    [0, 31],
    [33, 31],
  ]);
  expect(crowded).toMatchObject([{ top: 660, tasks: { length: 3 } }]);
});
