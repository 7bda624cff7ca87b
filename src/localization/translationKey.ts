import type en from './en.json';
import type more from './en.more.json';

/**
 * Every text that the application brings along in English. `en.json` is a copy of the back end's
 * table; what our screens need beyond it stands in `en.more.json`.
 */
export type TranslationKey = keyof typeof en | keyof typeof more;

export type Translate = (key: TranslationKey) => string;

/**
 * Lets a key through that arrives with data: the name of a form's field, of a task, of a list.
 * A text that is no key is shown as it is.
 */
export const toTranslationKey = (key: string | null | undefined) => (key ?? '') as TranslationKey;
