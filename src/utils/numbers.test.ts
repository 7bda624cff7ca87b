import { formatAmount, money, nFormatter, numberCommaValue, typedAmount } from './numbers';

it.each([
  [1234567, '1,234,567'],
  ['1234.5678', '1,234.567'],
  ['12.50', '12.50'],
  ['12.000', '12'],
  ['2.0005', '2.000'],
  [2.9999, '2.999'],
  [(1.86 / 3) * 3, '1.86'],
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
  ['12', '12,', '12.'],
  ['1,250', '1,250,', '1250.'],
  ['1,250', '1,2350', '12350'],
  ['', '0,50', '0.50'],
  ['125', '12,5', '12.5'],
  ['', '1,250', '1250'],
  ['', '1250', '1250'],
])('a field that shows "%s" and then "%s" holds %s', (shown, typed, held) => {
  expect(typedAmount(typed, shown)).toBe(held);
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

it('puts the dollar before the amount and other units after it', () => {
  expect([money('1,250', '$'), money('1,250', 'EUR'), money('1,250', null)]).toEqual([
    '$1,250',
    '1,250 EUR',
    '1,250',
  ]);
});
