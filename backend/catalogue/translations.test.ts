import { ACTIVITY_FORMS } from './activityForms';
import { DEFAULT_OPTION_LISTS } from './defaultOptionLists';
import { DEFAULT_MAINTENANCE_TYPES, FINANCE_CATEGORIES } from './financeCategories';
import { getTextsAndMissingTranslations, loadTranslationDictionary } from './translations';

const { texts: english } = getTextsAndMissingTranslations('en');

/**
 * Returns the placeholders, line breaks and tags in a text, sorted. The result must be equal for a
 * text and its translation.
 */
const placeholders = (text = '') =>
  text
    .match(/\$\{\d\}|[$@\n]|<[^>]*>/g)
    ?.sort()
    .join() ?? '';

/** Returns the names of all list values, form options and finance categories of a new ranch. */
const defaultNames = [
  ...Object.values(DEFAULT_OPTION_LISTS).flat(),
  ...ACTIVITY_FORMS.flatMap(({ fields }) => fields.flat()).flatMap(
    (field) => field.selectionValues,
  ),
  ...FINANCE_CATEGORIES,
  ...DEFAULT_MAINTENANCE_TYPES,
].map(({ name }) => name);

describe.each([
  ['es', { WEANING: 'Destete', LOCATION: 'Lugar de aplicación', PASTURE: 'Potrero' }],
  ['fr', { WEANING: 'Sevrage', EAR_TAG: 'Boucle' }],
  ['pt', { WEANING: 'Desmama', EAR_TAG: 'Brinco' }],
])('the texts in %s', (language, examples) => {
  const { texts, missing } = getTextsAndMissingTranslations(language);

  test('use the terms of ranchers', () => {
    expect(texts).toMatchObject(examples);
  });

  test('are complete: add each text of this list to texts.tsv', () => {
    const untranslated = defaultNames.filter(
      (name) => /[a-z]/i.test(name) && !loadTranslationDictionary(language).has(name),
    );
    expect([...missing, ...untranslated]).toEqual([]);
  });

  test('have the same placeholders as the English texts', () => {
    const different = Object.keys(english).filter(
      (key) => placeholders(english[key]) !== placeholders(texts[key]),
    );
    expect(different).toEqual([]);
  });
});
