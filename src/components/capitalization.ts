import en from '@/localization/en.json';
import { t } from '@/localization/i18n';

/**
 * Returns whether the app's language is English, the only one that capitalizes every word of a
 * title.
 */
export const isAppInEnglish = () => t('CANCEL') === en.CANCEL;

/**
 * Capitalizes each word in English: "Sale price (lb)" → "Sale Price (lb)". Other languages stay
 * unchanged.
 */
export const titleCase = (text: string) =>
  isAppInEnglish()
    ? text.replace(/(^|\s)\p{L}/gu, (firstLetter) => firstLetter.toUpperCase())
    : text;

/**
 * Writes a button's label in title case, also if its translation is in capitals: "APPLY" → "Apply".
 */
export const capitalsToTitleCase = (text: string) =>
  titleCase(text).replace(/\p{Lu}{4,}/gu, (word) => word.slice(0, 1) + word.slice(1).toLowerCase());

/**
 * Joins texts with spaces: `joinTexts(3, t('GROUPS'))`. In languages other than English, every text
 * after the first starts with a lower-case letter.
 */
export const joinTexts = (first: string | number, ...others: string[]) =>
  [
    first,
    ...others.map((text) =>
      isAppInEnglish() ? text : text.slice(0, 1).toLowerCase() + text.slice(1),
    ),
  ].join(' ');
