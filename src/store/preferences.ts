import type { Preference } from '@/database/tables/jsonTypes';

/** What ranches choose for themselves; until the choice is known, this counts. */
const unknown = {
  WeightUnit: '',
  AreaUnit: '',
  CurrencyUnit: '',
  AllowDuplicateEarTag: false,
  EarTagEditable: false,
  EIDEditable: false,
};

export type PreferenceKey = keyof typeof unknown;
export type PreferenceValue<Key extends PreferenceKey> = (typeof unknown)[Key];

/** A unit as it is written beside a figure, or whether something is allowed. */
export function readPreference<Key extends PreferenceKey>(
  preferences: readonly Preference[] | null | undefined,
  key: Key,
): PreferenceValue<Key>;
export function readPreference(
  preferences: readonly Preference[] | null | undefined,
  key: PreferenceKey,
): string | boolean {
  const preference = preferences?.find(({ fieldKey }) => fieldKey === key);
  if (!preference) return unknown[key];
  const { fieldValue, defaultChoices } = preference;
  if (typeof unknown[key] === 'boolean') return Number(fieldValue) === 1;
  const choice = defaultChoices?.find(({ id }) => String(id) === fieldValue);
  return choice?.description || choice?.name || '';
}
