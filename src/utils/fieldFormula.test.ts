import { evaluateFormula } from './fieldFormula';

const values = { Yield: '1250', Price: '0.5', Cows: 4, Zero: '0', Empty: null, Word: 'many' };

it.each([
  ['Yield * Price', 625],
  ['Yield + Price', 1250.5],
  ['(Yield - 50) / Cows', 300],
  ['-Cows + 2 * 3', 2],
  ['round(Yield / 3)', 417],
  ['max(Cows, 2 ^ 3)', 8],
  // These formulas have no finite number as result, for example because they divide by zero.
  ['Yield / Zero', null],
  ['Zero / Zero', null],
  ['Cows > 2', null],
  ['"text"', null],
  ['Word * 2', null],
  // These formulas can't be computed, because a form field has no value or the formula is missing.
  ['Empty + 1', null],
  ['Missing + 1', null],
  ['', null],
  [undefined, null],
])('%s gives %s', (expression, result) => {
  expect(evaluateFormula(expression, values)).toBe(result);
});

it.each([
  'Yield *',
  'constructor("return process")()',
  'toString()',
  'process.exit(1)',
  '(() => 1)()',
  'Cows = 5',
])('rejects %s', (expression) => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  expect(evaluateFormula(expression, values)).toBeNull();
  expect(log).toHaveBeenCalledWith(
    '[evaluateFormula] Formula evaluation failed:',
    expect.anything(),
  );
  log.mockRestore();
});

it('ignores inherited properties of the values', () => {
  expect(evaluateFormula('constructor + 1', values)).toBeNull();
});
