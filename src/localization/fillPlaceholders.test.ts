import { fillPlaceholders } from './fillPlaceholders';

it.each<[string, [unknown, unknown?], string]>([
  ['$ out of @ animals', [2, 5], '2 out of 5 animals'],
  ['No more than $, $ at most', [3], 'No more than 3, $ at most'],
  ['Activity Performed on Animals', [3], 'Activity Performed on Animals'],
  // Test data: an ear tag that contains "$" and "@", the characters that mark placeholders in a
  // text.
  ['$ is not fit for @', ['A@1$&', 'Sale'], 'A@1$& is not fit for Sale'],
])('%s with %j', (text, values, result) => {
  expect(fillPlaceholders(text, ...values)).toBe(result);
});
