import type { Translate, TranslationKey } from '@/localization/translationKey';

/** Returns the choices of a select field with names in the user's language. */
export const toChoices = (
  t: Translate,
  ...entries: (readonly [id: number, key: TranslationKey])[]
) => entries.map(([id, key]) => ({ id, sv_id: id, name: t(key) }));

/**
 * A choice in a select field. Its English name is stored in records and is also its translation
 * key.
 */
export interface TranslatableChoice {
  sv_id: number;
  name: TranslationKey;
}

/** Returns choices with names in the user's language: `translateChoices(t, BREEDING_METHODS)`. */
export const translateChoices = (t: Translate, choices: readonly TranslatableChoice[]) =>
  toChoices(t, ...choices.map(({ sv_id, name }) => [sv_id, name] as const));
