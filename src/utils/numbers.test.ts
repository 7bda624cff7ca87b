import {
  formatAmount,
  formatAmountForInput,
  formatMoney,
  nFormatter,
  normalizeTypedAmount,
  numberCommaValue,
} from './numbers';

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

const en = { decimal: '.', thousands: ',' };
const es = { decimal: ',', thousands: '.' };
const fr = { decimal: ',', thousands: '\u202f' };

it.each([
  // Test data: amounts with two different separators. The last separator is the decimal point.
  [[en, es, fr], '1,250.50', '1250.50'],
  [[en, es, fr], '1.250,50', '1250.50'],
  [[en, es, fr], '1 250,5', '1250.5'],
  // Test data: amounts that contain the same separator several times. This separator separates
  // thousands.
  [[en, es, fr], '1,234,567', '1234567'],
  [[en, es, fr], '1.234.567,125', '1234567.125'],
  // Test data: amounts with at most one separator. Its meaning depends on the number format of the
  // device.
  [[en], '1,250', '1250'],
  [[es, fr], '1,250', '1.250'],
  [[es], '1.250', '1250'],
  [[en, fr], '1.250', '1.250'],
  [[en, es, fr], '12,5', '12.5'],
  [[en, es, fr], '12.', '12.'],
  [[en, es, fr], '.5', '.5'],
  [[en, es, fr], '007', '7'],
  // Test data: texts that the app does not accept as amounts, because their meaning is unclear.
  [[en], '0,125', undefined],
  [[en], '1250,125', undefined],
  [[en, es, fr], '1,25,0', undefined],
  [[en, es, fr], '1.250,5.3', undefined],
  [[en, es, fr], '12,50.5', undefined],
  [[en, es, fr], '-5', undefined],
  [[en, es, fr], '1e3', undefined],
  [[en, es, fr], ',', undefined],
])('with the format %j, the text "%s" is parsed as %s', (devices, typed, amount) => {
  for (const format of devices) expect(normalizeTypedAmount(typed, format)).toBe(amount);
});

it.each([
  [es, '1250.125', '1,250.125', '1250,125'],
  [en, '1250.5', '1,250.5', '1250.5'],
  [en, '12.', '12.', '12.'],
  [es, '1,25,0', '1,25,0', '1,25,0'],
  [es, '', '', ''],
])(
  '%j: the amount "%s" is displayed as "%s" and edited as "%s"',
  (format, amount, displayed, typed) => {
    expect([formatAmount(amount), formatAmountForInput(amount, format)]).toEqual([
      displayed,
      typed,
    ]);
    expect(normalizeTypedAmount(typed, format) ?? typed).toBe(amount);
  },
);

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
  expect([
    formatMoney('1,250', '$'),
    formatMoney('1,250', 'EUR'),
    formatMoney('1,250', null),
  ]).toEqual(['$1,250', '1,250 EUR', '1,250']);
});
