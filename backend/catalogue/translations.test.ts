import { tableOf } from './translations';

const { texts: english } = tableOf('en');

/** What is put into a text, and how it is drawn. */
const signs = (text = '') =>
  text
    .match(/\$\{\d\}|[$@\n]|<[^>]*>/g)
    ?.sort()
    .join() ?? '';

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
    expect(missing).toEqual([]);
  });

  test('hold the same signs for what is put into them', () => {
    const other = Object.keys(english).filter((key) => signs(english[key]) !== signs(texts[key]));
    expect(other).toEqual([]);
  });
});
