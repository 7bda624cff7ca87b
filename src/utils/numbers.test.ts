import {
  formatAmount,
  isGreaterThanZero,
  money,
  nFormatter,
  numberCommaValue,
  validateNumber,
  validateWeight,
} from './numbers';

it.each([
  [1234567, '1,234,567'],
  ['1234.5678', '1,234.567'],
  ['12.50', '12.50'],
  ['12.000', '12'],
  ['2.0005', '2.000'],
  [2.9999, '2.999'],
  [-1234, '-1,234'],
  [-123, '-123'],
  ['abc', 'abc'],
  [0, '0'],
  ['', '0'],
  [undefined, '0'],
])('shows %j as %s', (value, text) => {
  expect(numberCommaValue(value)).toBe(text);
});

it.each([
  ['0012', '12'],
  ['000', '0'],
  ['1,234a5', '12,345'],
  ['1234567.5', '1,234,567.5'],
  ['12.', '12.'],
  ['.5', '.5'],
  ['1.2.3', '1.2'],
  ['-5', '5'],
  ['', ''],
  [undefined, undefined],
])('turns a typed %s into %s', (typed, shown) => {
  expect(formatAmount(typed)).toBe(shown);
});

it.each([
  [999, '999'],
  [1150, '1.14K'],
  [999_999, '999.99K'],
  [2_500_000, '2.5M'],
  [1e9, '1T'],
  [-5000, '-5000'],
])('shortens %d to %s', (value, text) => {
  expect(nFormatter(value)).toBe(text);
});

it.each([
  ['1,250.5', true],
  ['0', true],
  ['0.05', true],
  ['', true],
  [12, true],
  ['05', false],
  ['0.0', false],
  ['.5', false],
  ['1.2.3', false],
])('takes %j as a weight: %s', (typed, right) => {
  const t = (key: string) => key;
  expect(validateNumber(typed, t)).toBe(right ? undefined : 'NO_LEADING_ZEROES');
  expect(validateWeight(typed, t)).toBe(right ? undefined : 'WEIGHT_SHOULD_BE_GREATER_THAN_ZERO');
});

it('knows a positive number', () => {
  expect(['12', 0.5].every(isGreaterThanZero)).toBe(true);
  expect([0, '', null, undefined, 'many', -1, 2 ** 53].some(isGreaterThanZero)).toBe(false);
});

it('puts the dollar before the amount and other units after it', () => {
  expect([money('1,250', '$'), money('1,250', 'EUR'), money('1,250', null)]).toEqual([
    '$1,250',
    '1,250 EUR',
    '1,250',
  ]);
});
