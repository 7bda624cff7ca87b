import { createRoundedBarPath } from './chartBarPath';

it('draws a rounded high bar, a low bar with a minimum height, and nothing for zero', () => {
  expect(createRoundedBarPath(10, 0, 100, 30)).toBe(
    'M 10 15 Q 10 0, 25 0 L 25 0 Q 40 0, 40 15 L 40 100 L 10 100 Z',
  );
  expect(createRoundedBarPath(10, 97, 100, 30)).toBe('M 10 95 L 40 95 L 40 100 L 10 100 Z');
  expect(createRoundedBarPath(10, 100, 100, 30)).toBe('M 10 100 L 40 100 L 40 100 L 10 100 Z');
});
