import { FINANCE_DETAILS, MAINTENANCE_TYPES } from './finance';
import { FORMS } from './forms';
import { LISTS } from './lists';
import { dictionary, tableOf } from './translations';

const { texts: english } = tableOf('en');

/** What is put into a text, and how it is drawn. */
const signs = (text = '') =>
  text
    .match(/\$\{\d\}|[$@\n]|<[^>]*>/g)
    ?.sort()
    .join() ?? '';

/** What every ranch starts with. */
const values = [
  ...Object.values(LISTS).flat(),
  ...FORMS.flatMap(({ fields }) => fields.flat()).flatMap((field) => field.selectionValues),
  ...FINANCE_DETAILS,
  ...MAINTENANCE_TYPES,
].map(({ name }) => name);

describe.each([
  ['es', { WEANING: 'Destete', LOCATION: 'Lugar de aplicación', PASTURE: 'Potrero' }],
  ['fr', { WEANING: 'Sevrage', EAR_TAG: 'Boucle' }],
  ['pt', { WEANING: 'Desmama', EAR_TAG: 'Brinco' }],
])('the texts in %s', (language, examples) => {
  const { texts, missing } = tableOf(language);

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
