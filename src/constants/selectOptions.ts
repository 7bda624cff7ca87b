import type { Translate, TranslationKey } from '@/localization/translationKey';
import type { ListKind } from './serverChoiceListNames';

interface Choice {
  sv_id: number;
  name: string;
}

/** Returns the choices of a select field with names in the user's language. */
export const toChoices = (
  t: Translate,
  ...entries: (readonly [id: number, key: TranslationKey])[]
) => entries.map(([id, key]) => ({ id, sv_id: id, name: t(key) }));

/**
 * A choice in a select field. Its English name is stored in records and is also its translation
 * key.
 */
interface TranslatableChoice {
  sv_id: number;
  name: TranslationKey;
}

/** Returns choices with names in the user's language: `translateChoices(t, BREEDING_METHODS)`. */
export const translateChoices = (t: Translate, choices: readonly TranslatableChoice[]) =>
  toChoices(t, ...choices.map(({ sv_id, name }) => [sv_id, name] as const));

export const BREEDING_METHODS = [
  { name: 'Natural', sv_id: 1 },
  { name: 'AI', sv_id: 2 },
  { name: 'IVF', sv_id: 3 },
] as const satisfies readonly TranslatableChoice[];

export const CHECK_METHOD_OPTIONS = [
  { name: 'Rectal Palpation', sv_id: 1 },
  { name: 'Ultrasound', sv_id: 2 },
  { name: 'Blood', sv_id: 4 },
  { name: 'Observation', sv_id: 3 },
] as const satisfies readonly TranslatableChoice[];

export const RESULT_OPTIONS_TRANSLATION = (t: Translate) =>
  toChoices(t, [1, 'OPEN'], [2, 'EXPOSED'], [3, 'PREGNANT']);

export const SEX_IDENTIFIED_OPTIONS = [
  { name: 'BullCalf', sv_id: 1 },
  { name: 'Heifer', sv_id: 2 },
] as const satisfies readonly TranslatableChoice[];

export const OWNERSHIP_OPTION = (t: Translate) => toChoices(t, [1, 'PURCHASE'], [2, 'RAISED']);

export const USER_PREFERENCES_BOOL = (t: Translate) => toChoices(t, [1, 'YES'], [0, 'NO']);

export const FINANCE_TYPES = [
  { name: 'Income', sv_id: 1 },
  { name: 'Expense', sv_id: 2 },
] as const satisfies readonly Choice[];

export const FINANCE_TYPES_TRANSLATION = (t: Translate) =>
  toChoices(t, [1, 'INCOME'], [2, 'EXPENSE']);

export const FREQUENCY_TYPE = (t: Translate) => toChoices(t, [1, 'MONTHLY'], [2, 'YEARLY']);

export const CALENDER_LIST = (t: Translate) => toChoices(t, [3, 'DAY'], [2, 'WEEK'], [1, 'MONTH']);

/** English names of the months. Each name is also a translation key. */
export const MONTH_LIST = [
  { sv_id: 1, name: 'JAN' },
  { sv_id: 2, name: 'FEB' },
  { sv_id: 3, name: 'MAR' },
  { sv_id: 4, name: 'APR' },
  { sv_id: 5, name: 'MAY' },
  { sv_id: 6, name: 'JUN' },
  { sv_id: 7, name: 'JULY' },
  { sv_id: 8, name: 'AUG' },
  { sv_id: 9, name: 'SEP' },
  { sv_id: 10, name: 'OCT' },
  { sv_id: 11, name: 'NOV' },
  { sv_id: 12, name: 'DEC' },
] as const satisfies readonly { sv_id: number; name: TranslationKey }[];

/**
 * Returns the periods that users can choose for the milk chart on the dashboard. The current year
 * is at the end of the list.
 */
export const milkProductionWidgetDropdownOptions = (t: Translate) => [
  ...toChoices(t, [1, 'LAST_WEEK'], [2, 'THIS_WEEK'], [3, 'LAST_MONTH']),
  { id: 4, sv_id: 4, name: String(new Date().getFullYear()) },
];

/**
 * The languages of the app. They must stay sorted by id, because the sign-up screen finds a
 * language by its position in this list.
 */
export const LANGUAGE_CONSTANT = [
  { name: 'English', label: 'en-US', sv_id: 1 },
  { name: 'Spanish', label: 'es', sv_id: 2 },
  { name: 'French', label: 'fr', sv_id: 3 },
  { name: 'Portuguese', label: 'pt', sv_id: 4 },
] as const;

/**
 * The reasons for contacting support, each with the analytics event that the app sends when the
 * user selects it.
 */
export const OFFBOARDING_REASON_ID = [
  { id: 1, name: 'Payment', eventName: 'contact_click_payment' },
  { id: 2, name: 'Feedback', eventName: 'contact_click_feedback' },
  { id: 3, name: 'Cattle Management', eventName: 'contact_click_cattlemgmt' },
  { id: 4, name: 'Activity', eventName: 'contact_click_activity' },
  { id: 5, name: 'Other', eventName: 'contact_click_other' },
  { id: 6, name: 'Delete Account', eventName: 'contact_click_delete' },
] as const;

export const SEMEN_CONTAINER: ListKind = 'SemenContainer';
