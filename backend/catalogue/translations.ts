import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { FORMS } from './forms';

const FOLDER = join(__dirname, '../../src/localization');

const read = (file: string): Texts => {
  const path = join(FOLDER, file);
  const texts = existsSync(path) ? JSON.parse(readFileSync(path, 'utf8')) : {};
  return Object.fromEntries(Object.entries<string>(texts).filter(([, text]) => text !== null));
};

type Texts = Record<string, string>;

const MESSAGES: Texts = {
  required: 'Required',
  pattern: 'Enter the correct value',
  max: 'The value is too high',
};

/** The forms and reminders are the back end's own, so it brings the texts that only they need. */
const ownTexts = (texts: Texts): Texts => {
  const own: Texts = { BreedingReminder: 'Breeding Reminder' };
  for (const { dataKey, name, rules, allowAddMore } of FORMS.flatMap(({ fields }) =>
    fields.flat(),
  )) {
    for (const rule of rules) {
      const message = MESSAGES[rule.name];
      if (message) own[`${dataKey}_${rule.name}`] = message;
    }
    if (!allowAddMore) continue;
    own[`ADD_NEW_${name}`] = `Add New ${texts[name]}`;
    own[`${name}_NAME`] = `${texts[name]} Name`;
    own[`ENTER_${name}_NAME`] = `Enter ${texts[name]} Name`;
  }
  return own;
};

const known = new Map<string, Texts>();

/** Every text of the application in one language; where a translation is missing, the English one. */
export const translations = (locale = 'en-US') => {
  const language = /^[a-z]{2}/.exec(locale)?.[0] ?? 'en';
  let texts = known.get(language);
  if (!texts) {
    const english = { ...read('en.json'), ...read('en.more.json') };
    texts = { ...ownTexts(english), ...english };
    if (language !== 'en') Object.assign(texts, read(`${language}.json`));
    known.set(language, texts);
  }
  return texts;
};
