import en from '@/localization/en.json';
import { t } from '@/localization/i18n';

/** Only English writes titles so. */
export const isEnglish = () => t('CANCEL') === en.CANCEL;

/** Labels and buttons begin every word with a capital; what stands in brackets, such as a unit, stays. */
export const titleCase = (text: string) =>
  isEnglish() ? text.replace(/(^|\s)\p{L}/gu, (start) => start.toUpperCase()) : text;

/** The words of buttons and tabs, of which some texts are written as "APPLY": all speak alike. */
export const normalizeCapitals = (text: string) =>
  titleCase(text).replace(/\p{Lu}{4,}/gu, (word) => word.slice(0, 1) + word.slice(1).toLowerCase());

/** Several texts as one: `phrase(3, t('GROUPS'))`. Where only the first begins with a capital, so does this. */
export const joinTexts = (first: string | number, ...others: string[]) =>
  [
    first,
    ...others.map((text) => (isEnglish() ? text : text.slice(0, 1).toLowerCase() + text.slice(1))),
  ].join(' ');
