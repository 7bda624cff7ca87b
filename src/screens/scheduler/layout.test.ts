import type { ShapedTask } from '@/core/tasks/taskShape';
import { layoutDay } from './layout';

const at = (time: string, day = 5) => {
  const [hour, minute] = time.split(':').map(Number);
  return new Date(2026, 2, day, hour, minute);
};
const task = ([from, to]: string[], day = 5) =>
  ({ start: at(from as string), end: at(to as string, day) }) as ShapedTask;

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
      [33, 31],
      [0, 48],
    ],
  ],
])('tasks that stand %s share the width', (_, times, expected) => {
  const placed = layoutDay(times.map((span) => task(span)));
  expect(placed.map(({ left, width }) => [Math.floor(left), Math.floor(width)])).toEqual(expected);
});

test('what takes no time can be read, and what lasts beyond midnight ends with the day', () => {
  const [short, , late] = layoutDay([
    task(['09:00', '09:00']),
    task(['22:00', '23:00']),
    task(['23:30', '07:30'], 6),
  ]);
  expect(short).toMatchObject({ top: 540, height: 20 });
  expect(late).toMatchObject({ top: 1410, height: 30, width: 98 });
});
