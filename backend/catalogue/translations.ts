import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { ACTIVITY_FORMS } from './activityForms';

const APP_TEXTS_FOLDER = join(__dirname, '../../src/localization');

const readAppTexts = (file: string): Texts => {
  const texts = JSON.parse(readFileSync(join(APP_TEXTS_FOLDER, file), 'utf8'));
  return Object.fromEntries(Object.entries<string>(texts).filter(([, text]) => text !== null));
};

/** Maps translation keys to texts. */
type Texts = Record<string, string>;

/** Error messages for form fields, by the name of the violated rule, or by field and rule. */
const RULE_MESSAGES: Texts = {
  required: 'Required',
  pattern: 'Enter the correct value',
  max: 'The value is too high',
  MilkConsumed_max: 'No more than the milk yield',
  BodyConditionScoreId_max: 'This score is not on the chosen scale',
};

/**
 * Returns the texts of the forms and reminders that the server defines, which the app's own
 * translations don't contain.
 */
const serverTexts = (appTexts: Texts): Texts => {
  const texts: Texts = {
    BreedingReminder: 'Breeding Reminder',
    days: 'days',
    HOOF_TRIMMING: 'Hoof Trimming',
    HOOF_TRIMMER: 'Hoof Trimmer',
    HOOF_TRIMMER_PLACEHOLDER: 'Who trimmed them?',
    MilkYield_TOOLTIP: 'Enter the milk of one cow: it is recorded for each animal selected',
    MilkConsumed_TOOLTIP: 'Enter what was used of the milk of one cow',
  };
  for (const { dataKey, name, rules, allowAddMore } of ACTIVITY_FORMS.flatMap(({ fields }) =>
    fields.flat(),
  )) {
    for (const rule of rules) {
      const key = `${dataKey}_${rule.name}`;
      const message = RULE_MESSAGES[key] ?? RULE_MESSAGES[rule.name];
      if (message) texts[key] = message;
    }
    if (!allowAddMore) continue;
    texts[`ADD_NEW_${name}`] = `Add New ${appTexts[name]}`;
    texts[`${name}_NAME`] = `${appTexts[name]} Name`;
    texts[`ENTER_${name}_NAME`] = `Enter ${appTexts[name]} Name`;
  }
  return texts;
};

/** Column number of each language in the file `texts.tsv`. Column 0 is English. */
const COLUMNS: Record<string, number> = { es: 1, fr: 2, pt: 3 };

/** Returns the two-letter language code at the beginning of an `Accept-Language` header. */
export const parseLanguageCode = (locale = '') => /^[a-z]{2}/.exec(locale)?.[0] ?? 'en';

/**
 * Returns a function that computes a result for a language once, and then returns the cached
 * result.
 */
const cacheByLanguage = <T>(compute: (language: string) => T) => {
  const cache = new Map<string, T>();
  return (language: string): T => {
    const value = cache.get(language) ?? compute(language);
    cache.set(language, value);
    return value;
  };
};

/**
 * Returns the translations from the file `texts.tsv` by their English text. An English text with
 * two meanings has a second row in the file, which begins with a translation key in brackets, such
 * as "[LOCATION]".
 */
export const loadTranslationDictionary = cacheByLanguage((language) => {
  const column = COLUMNS[language];
  if (!column) return new Map<string, string>();
  const rows = readFileSync(join(__dirname, 'texts.tsv'), 'utf8')
    .split('\n')
    .map((row) => row.split('\t').map((cell) => cell.replaceAll('\\n', '\n')));
  return new Map(rows.map((row) => [row[0] ?? '', row[column] ?? '']));
});

/**
 * Translates an English text of the server into the user's language. `value` replaces the "$" in
 * the text.
 */
export const translate = (locale: string | undefined, text: string, value?: unknown) => {
  const translated = loadTranslationDictionary(parseLanguageCode(locale)).get(text) || text;
  return value === undefined ? translated : translated.replace('$', () => String(value));
};

/**
 * Returns all texts of the app in a language, and a list of the English texts that have no
 * translation.
 */
export const getTextsAndMissingTranslations = cacheByLanguage((language) => {
  const translations = loadTranslationDictionary(language);
  const appTexts = { ...readAppTexts('en.json'), ...readAppTexts('en.more.json') };
  const texts: Texts = { ...serverTexts(appTexts), ...appTexts };
  const missing: string[] = [];
  for (const [key, text] of Object.entries(texts)) {
    const translated = translations.get(`[${key}]`) || translations.get(text);
    if (translated) texts[key] = translated;
    // Texts without letters need no translation, so they are not reported as untranslated.
    else if (/[a-z]/i.test(text)) missing.push(text);
  }
  return { texts, missing };
});

/**
 * Returns all texts of the app in the user's language. Texts without a translation are returned in
 * English.
 */
export const getAppTexts = (locale?: string) =>
  getTextsAndMissingTranslations(parseLanguageCode(locale)).texts;
