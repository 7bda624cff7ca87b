import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { ACTIVITY_FORMS } from './forms';

const FOLDER = join(__dirname, '../../src/localization');

const read = (file: string): Texts => {
  const texts = JSON.parse(readFileSync(join(FOLDER, file), 'utf8'));
  return Object.fromEntries(Object.entries<string>(texts).filter(([, text]) => text !== null));
};

type Texts = Record<string, string>;

const MESSAGES: Texts = {
  required: 'Required',
  pattern: 'Enter the correct value',
  max: 'The value is too high',
  MilkConsumed_max: 'No more than the milk yield',
  BodyConditionScoreId_max: 'This score is not on the chosen scale',
};

/** The forms and reminders are the back end's own, so it brings the texts that only they need. */
const ownTexts = (texts: Texts): Texts => {
  const own: Texts = {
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
      const message = MESSAGES[key] ?? MESSAGES[rule.name];
      if (message) own[key] = message;
    }
    if (!allowAddMore) continue;
    own[`ADD_NEW_${name}`] = `Add New ${texts[name]}`;
    own[`${name}_NAME`] = `${texts[name]} Name`;
    own[`ENTER_${name}_NAME`] = `Enter ${texts[name]} Name`;
  }
  return own;
};

/** Where each language stands in a row of `texts.tsv`, after the English text. */
const COLUMNS: Record<string, number> = { es: 1, fr: 2, pt: 3 };

/** The language in an `Accept-Language`, as two letters. */
export const parseLanguage = (locale = '') => /^[a-z]{2}/.exec(locale)?.[0] ?? 'en';

/** Gives each value when it is first asked for, and the same one from then on. */
const once = <T>(make: (language: string) => T) => {
  const made = new Map<string, T>();
  return (language: string): T => {
    const known = made.get(language) ?? make(language);
    made.set(language, known);
    return known;
  };
};

/**
 * The translations of one language, by the English text. An English text that means two things has a
 * second row in `texts.tsv`, which begins with the key that it is for, in brackets.
 */
export const dictionary = once((language) => {
  const column = COLUMNS[language];
  if (!column) return new Map<string, string>();
  const rows = readFileSync(join(__dirname, 'texts.tsv'), 'utf8')
    .split('\n')
    .map((row) => row.split('\t').map((cell) => cell.replaceAll('\\n', '\n')));
  return new Map(rows.map((row) => [row[0] ?? '', row[column] ?? '']));
});

/** A text of the back end's own in somebody's language, with a value in place of its "$". */
export const translate = (locale: string | undefined, text: string, value?: unknown) => {
  const said = dictionary(parseLanguage(locale)).get(text) || text;
  return value === undefined ? said : said.replace('$', () => String(value));
};

/** Every text of the application, and the English ones that the language still lacks. */
export const translateAppTexts = once((language) => {
  const known = dictionary(language);
  const application = { ...read('en.json'), ...read('en.more.json') };
  const texts: Texts = { ...ownTexts(application), ...application };
  const missing: string[] = [];
  for (const [key, text] of Object.entries(texts)) {
    const translated = known.get(`[${key}]`) || known.get(text);
    if (translated) texts[key] = translated;
    // Signs alone need no translation.
    else if (/[a-z]/i.test(text)) missing.push(text);
  }
  return { texts, missing };
});

/** The table of one language; where a translation is missing, the text is the English one. */
export const appTextsIn = (locale?: string) => translateAppTexts(parseLanguage(locale)).texts;
