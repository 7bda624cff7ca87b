import {
  checkInputValidity,
  EMAIL_REGEX,
  only7NumberAnd3Decimal,
  onlyAlphabetsSpaces,
  onlyNumberAndAlphabets,
  validInput,
  weightFieldValidation,
} from './inputPatterns';
import {
  getMediaRelativePath,
  renderLimitedText,
  separateStringIntoCamelCase,
  stringIsEmpty,
} from './texts';

it('detects missing values', () => {
  const missing = [undefined, null, false, 0, Number.NaN, '', ' \t\n\u00a0', [], [null], [' ']];
  const present = ['0', 5, true, {}, ['', ''], new Date(0)];
  expect(missing.filter((value) => !stringIsEmpty(value))).toEqual([]);
  expect(present.filter(stringIsEmpty)).toEqual([]);
});

it.each([
  ['North Meadow', 'North Meadow'],
  ['exactly twenty chars', 'exactly twenty chars'],
  ['the meadow by the ri ver', 'the meadow by the ri...'],
  ['the meadow behind a barn', 'the meadow behind a...'],
])('shortens the name "%s"', (name, expected) => {
  expect(renderLimitedText(name, 20)).toBe(expected);
});

it('splits camel-case names and file paths', () => {
  expect(separateStringIntoCamelCase('MilkYield')).toBe('Milk Yield');
  expect(getMediaRelativePath('file:///pictures/cow.jpg')).toBe('cow.jpg');
  expect(getMediaRelativePath('cow.jpg')).toBe('cow.jpg');
  expect(getMediaRelativePath('pictures/')).toBe('');
  expect(getMediaRelativePath(null)).toBe('');
});

it.each<[RegExp, string[], string[]]>([
  [
    EMAIL_REGEX,
    ['jo+ranch@example.org', '"jo ann"@example.org', 'JÖ@Example.Org'],
    ['jo@example', 'jo@example.o', 'jo..ann@example.org', 'jo ann@example.org', ''],
  ],
  [only7NumberAnd3Decimal, ['', '1234567', '1,234.5'], ['12345678', '1.', '1.2345']],
  [weightFieldValidation, ['1250.5', '0', '0.05'], ['05', '0.0', '.5', '1.2.3', '']],
  // Test data: in the last valid name, the accent is a separate character that follows its letter.
  [onlyAlphabetsSpaces, ['José Álvarez', 'Þóra', 'José'.normalize('NFD')], ['Jo 2', 'Jo!']],
  [validInput, ['Barn 2', '\tBarn', 'a-b_c.d', 'Río Verde'], [' Barn', "Jo's", '']],
  [checkInputValidity, ["Jo's Ranch", 'Jo’s Ranch'], [" Jo's", 'Jo & Ann']],
  [onlyNumberAndAlphabets, ['A104'], ['A-104', 'A 104', '']],
])('%s accepts valid texts only', (pattern, validTexts, invalidTexts) => {
  expect(validTexts.filter((text) => !pattern.test(text))).toEqual([]);
  expect(invalidTexts.filter((text) => pattern.test(text))).toEqual([]);
});
