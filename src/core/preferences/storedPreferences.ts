import { createSingleRowTableManager } from '@/database/singleRowTable';
import type { Row } from '@/database/tableManager';
import { userPreferences } from '@/database/tables/account';
import type { Preference } from '@/database/tables/jsonTypes';

/** The preferences of the ranch, such as its units and its currency. */
export const RanchPreferences = createSingleRowTableManager(userPreferences);

export const getPreferenceKeys = (preferences: Preference[]) =>
  preferences.map(({ fieldKey }) => fieldKey);

/** Returns the preferences, with new values for those that `chosen` contains. */
export function applyPreferences(preferences: Preference[], chosen: Preference[]): Preference[] {
  const values = new Map(chosen.map(({ fieldKey, fieldValue }) => [fieldKey, fieldValue]));
  return preferences.map((preference) => ({
    ...preference,
    fieldValue: values.get(preference.fieldKey) ?? preference.fieldValue,
  }));
}

/** Returns the preferences that were changed on this device and not sent yet. */
export const getPendingPreferences = ({
  userPreferences: all,
  changedKeys,
}: Row<typeof userPreferences>) =>
  (all ?? []).filter(({ fieldKey }) => !changedKeys || changedKeys.includes(fieldKey));

/** Returns the value of a preference. For units and the currency, the value is an id. */
export async function getPreference(key: string): Promise<string> {
  const row = await RanchPreferences.get();
  const chosen = row?.userPreferences?.find(({ fieldKey }) => fieldKey === key);
  if (!chosen) throw new Error(`The ranch has no ${key}`);
  return chosen.fieldValue;
}
