import { useSyncExternalStore } from 'react';
import en from './en.json';
import more from './en.more.json';
import type { Translate } from './translationKey';

/**
 * Translated texts by translation key, as the server sends them. The server's entry for the version
 * may be null.
 */
export type TranslationTable = Readonly<Record<string, string | null>>;

/**
 * Returns a function that translates a key. It searches the tables in their order, and returns the
 * key itself if no table contains it.
 */
const createTranslate =
  (...tables: TranslationTable[]): Translate =>
  (key) => {
    for (const table of tables) {
      const text = table[key];
      if (typeof text === 'string') return text;
    }
    return key;
  };

let translate = createTranslate(en, more);
const listeners = new Set<() => void>();

/**
 * Translates a key to the user's language. React components must use `useTranslate` instead, so
 * that they render again when the language changes.
 */
export const t: Translate = (key) => translate(key);

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * Returns a function that translates a key to the user's language. When the language changes,
 * components that use this hook render again.
 */
export const useTranslate = () => useSyncExternalStore(subscribe, () => translate);

/** Sets the translations for the user's language. English texts replace missing translations. */
export function setTranslations(table: TranslationTable) {
  translate = createTranslate(table, en, more);
  for (const listener of listeners) listener();
}
