import type { Preference } from '@/database/tables/jsonColumnContents';

/**
 * Settings of a ranch, such as its units. The app uses these values until it has loaded the ranch's
 * own settings.
 */
const defaultPreferences = {
  WeightUnit: '',
  AreaUnit: '',
  CurrencyUnit: '',
  AllowDuplicateEarTag: false,
  EarTagEditable: false,
  EIDEditable: false,
};

export type PreferenceKey = keyof typeof defaultPreferences;
export type PreferenceValue<Key extends PreferenceKey> = (typeof defaultPreferences)[Key];

/**
 * Returns a setting of the ranch: the symbol of a unit, such as "kg", or whether something is
 * allowed.
 */
export function findPreferenceValue<Key extends PreferenceKey>(
  preferences: readonly Preference[] | null | undefined,
  key: Key,
): PreferenceValue<Key>;
export function findPreferenceValue(
  preferences: readonly Preference[] | null | undefined,
  key: PreferenceKey,
): string | boolean {
  const preference = preferences?.find(({ fieldKey }) => fieldKey === key);
  if (!preference) return defaultPreferences[key];
  const { fieldValue, defaultChoices } = preference;
  if (typeof defaultPreferences[key] === 'boolean') return Number(fieldValue) === 1;
  const choice = defaultChoices?.find(({ id }) => String(id) === fieldValue);
  return choice?.description || choice?.name || '';
}
