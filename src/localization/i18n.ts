import { useSyncExternalStore } from 'react';
import en from './en.json';
import more from './en.more.json';
import type { Translate } from './translationKey';

/** Translations by key, as the server sends them. The version entry may be null. */
export type TranslationTable = Readonly<Record<string, string | null>>;

/**
 * Returns a function that translates a key with the first table that contains it. Unknown keys are
 * returned unchanged.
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

/** Translates a key outside of React components, which use `useTranslate`. */
export const t: Translate = (key) => translate(key);

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * Returns the translate function for React components. They render again when the translations
 * change.
 */
export const useTranslate = () => useSyncExternalStore(subscribe, () => translate);

/**
 * Sets the translations of the user's language. English is used for keys that are missing in them.
 */
export function setTranslations(table: TranslationTable) {
  translate = createTranslate(table, en, more);
  for (const listener of listeners) listener();
}
