import { DEFAULT_LISTS } from './defaultLists';
import { FINANCE_CATEGORIES, MAINTENANCE_TYPES } from './finance';
import { ACTIVITY_FORMS } from './forms';
import { dictionary, translateAppTexts } from './translations';

const { texts: english } = translateAppTexts('en');

/** What is put into a text, and how it is drawn. */
const signs = (text = '') =>
  text
    .match(/\$\{\d\}|[$@\n]|<[^>]*>/g)
    ?.sort()
    .join() ?? '';

/** What every ranch starts with. */
const values = [
  ...Object.values(DEFAULT_LISTS).flat(),
  ...ACTIVITY_FORMS.flatMap(({ fields }) => fields.flat()).flatMap(
    (field) => field.selectionValues,
  ),
  ...FINANCE_CATEGORIES,
  ...MAINTENANCE_TYPES,
].map(({ name }) => name);

describe.each([
  ['es', { WEANING: 'Destete', LOCATION: 'Lugar de aplicación', PASTURE: 'Potrero' }],
  ['fr', { WEANING: 'Sevrage', EAR_TAG: 'Boucle' }],
  ['pt', { WEANING: 'Desmama', EAR_TAG: 'Brinco' }],
])('the texts in %s', (language, examples) => {
  const { texts, missing } = translateAppTexts(language);

  test('are what a rancher says', () => {
    expect(texts).toMatchObject(examples);
  });

  test('are whole: each text that is named here wants a row in texts.tsv', () => {
    const unsaid = values.filter((name) => /[a-z]/i.test(name) && !dictionary(language).has(name));
    expect([...missing, ...unsaid]).toEqual([]);
  });

  test('hold the same signs for what is put into them', () => {
    const other = Object.keys(english).filter((key) => signs(english[key]) !== signs(texts[key]));
    expect(other).toEqual([]);
  });
});
