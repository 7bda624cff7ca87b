import { withRoom } from './plates';

/** A field every hundredth of a degree, as far as a large ranch goes. */
const fields = (count: number) =>
  Array.from({ length: count }, (_, n) => ({
    plate: [(n % 15) / 100, Math.floor(n / 15) / 100] as [number, number],
  }));

test('plates leave each other room on a large ranch, and all are there close by', () => {
  expect(withRoom(fields(40), [0, 0, 0.15, 0.2], 360)).toHaveLength(40);

  const ranch = fields(200);
  // A plate is a twentieth of a degree wide here, and three hundredths tall.
  const far = withRoom(ranch, [0, 0, 0.15, 0.2], 360);
  expect(far.map(({ plate }) => plate.join())).toEqual(
    [0, 0.03, 0.06, 0.09, 0.12].flatMap((y) => [0, 0.05, 0.1].map((x) => `${x},${y}`)),
  );
  // Everything in sight, and as much again on each side.
  const near = withRoom(ranch, [0, 0, 0.027, 0.036], 360);
  expect(near).toHaveLength(6 * 8);
});
