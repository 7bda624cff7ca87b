import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { FORMS } from './forms';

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

/** Where each language stands in a row of `texts.tsv`, after the English text. */
const COLUMNS: Record<string, number> = { es: 1, fr: 2, pt: 3 };

/**
 * Each row is an English text with its translations. One that means two things has a second row,
 * which begins with the key that it is for, in brackets.
 */
const translator = (column: number) => {
  const rows = readFileSync(join(__dirname, 'texts.tsv'), 'utf8')
    .split('\n')
    .map((row) => row.split('\t').map((cell) => cell.replaceAll('\\n', '\n')));
  const known = new Map(rows.map((row) => [row[0], row[column]]));
  return (key: string, text: string) => known.get(`[${key}]`) || known.get(text);
};

const english = (): Texts => {
  const texts = { ...read('en.json'), ...read('en.more.json') };
  return { ...ownTexts(texts), ...texts };
};

/** The table of a language, and the English texts that it still lacks; signs alone need no translation. */
export const tableOf = (language: string) => {
  const column = COLUMNS[language];
  const texts = english();
  if (!column) return { texts, missing: [] };
  const translation = translator(column);
  const missing: string[] = [];
  for (const [key, text] of Object.entries(texts)) {
    const translated = translation(key, text);
    if (translated) texts[key] = translated;
    else if (/[a-z]/i.test(text)) missing.push(text);
  }
  return { texts, missing };
};

const known = new Map<string, Texts>();

/** Every text of the application in one language; where a translation is missing, the English one. */
export const translations = (locale = 'en-US') => {
  const language = /^[a-z]{2}/.exec(locale)?.[0] ?? 'en';
  const texts = known.get(language) ?? tableOf(language).texts;
  known.set(language, texts);
  return texts;
};
