import type en from './en.json';
import type more from './en.more.json';

/**
 * The translation keys of all texts of the app. `en.json` is a copy of the server's translations;
 * `en.more.json` contains the texts that the server does not have.
 */
export type TranslationKey = keyof typeof en | keyof typeof more;

export type Translate = (key: TranslationKey) => string;

/**
 * Converts a text from the server, such as a field name, to a translation key. If no translation
 * exists, the text itself is shown.
 */
export const toTranslationKey = (key: string | null | undefined) => (key ?? '') as TranslationKey;
