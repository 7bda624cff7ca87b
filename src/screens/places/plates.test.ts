import { platesOn } from './plates';

/** A field every hundredth of a degree, as far as a large ranch goes. */
const fields = (count: number) =>
  Array.from({ length: count }, (_, n) => ({
    plate: [(n % 15) / 100, Math.floor(n / 15) / 100] as [number, number],
  }));

test('no name plate covers another, and all are whole close by', () => {
  const ranch = fields(200);
  const at = (...[width, height]: [number, number]) => {
    const { shown, short } = platesOn(ranch, [0, 0, width, height], 360);
    return [shown.length, short];
  };
  // A name leaves room for another in every third row and column here.
  expect(at(0.15, 0.2)).toEqual([5 * 5, true]);
  // Everything in sight, and as much again on each side.
  expect(at(0.04, 0.05)).toEqual([8 * 10, true]);
  expect(at(0.027, 0.036)).toEqual([6 * 8, false]);
});
