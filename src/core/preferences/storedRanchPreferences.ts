import type { Row } from '@/database/createTableManager';
import type { Preference } from '@/database/tables/jsonColumnContents';
import type { userPreferences } from '@/database/tables/userAndRanchPreferences';
import { RanchPreferences } from './tableManager';

/** Returns the preferences, with new values for those that `chosen` contains. */
export function mergePreferences(preferences: Preference[], chosen: Preference[]): Preference[] {
  const values = new Map(chosen.map(({ fieldKey, fieldValue }) => [fieldKey, fieldValue]));
  return preferences.map((preference) => ({
    ...preference,
    fieldValue: values.get(preference.fieldKey) ?? preference.fieldValue,
  }));
}

/** Returns the preferences that were changed on this device and not sent yet. */
export const getUnsentPreferences = ({
  userPreferences: all,
  changedKeys,
}: Row<typeof userPreferences>) =>
  (all ?? []).filter(({ fieldKey }) => !changedKeys || changedKeys.includes(fieldKey));

/** Returns the value of a preference. For units and the currency, the value is an id. */
export async function getRawPreferenceValue(key: string): Promise<string> {
  const row = await RanchPreferences.get();
  const chosen = row?.userPreferences?.find(({ fieldKey }) => fieldKey === key);
  if (!chosen) throw new Error(`The ranch has no ${key}`);
  return chosen.fieldValue;
}
