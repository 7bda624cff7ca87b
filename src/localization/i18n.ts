import { useSyncExternalStore } from 'react';
import en from './en.json';
import more from './en.more.json';
import type { Translate } from './translationKey';

/** A flat table of texts, as the back end sends it; its version may be null. */
export type TranslationTable = Readonly<Record<string, string | null>>;

/** The first table that has the text decides. A key that none knows is a text itself. */
const translator =
  (...tables: TranslationTable[]): Translate =>
  (key) => {
    for (const table of tables) {
      const text = table[key];
      if (typeof text === 'string') return text;
    }
    return key;
  };

let translate = translator(en, more);
const listeners = new Set<() => void>();

/** The text of a key, outside of components. */
export const t: Translate = (key) => translate(key);

function onTable(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** The same for components, which are drawn again when the table changes. */
export const useTranslate = () => useSyncExternalStore(onTable, () => translate);

/** Puts a table in front of the built-in English one. */
export function setTranslations(table: TranslationTable) {
  translate = translator(table, en, more);
  for (const listener of listeners) listener();
}
