import { singleRowTable } from '@/database/singleRowTable';
import type { Row } from '@/database/tableManager';
import { userPreferences } from '@/database/tables/account';
import type { Preference } from '@/database/tables/jsonTypes';

/** What the ranch has chosen for itself: its units, its currency. */
export const RanchPreferences = singleRowTable(userPreferences);

export const preferenceKeys = (preferences: Preference[]) =>
  preferences.map(({ fieldKey }) => fieldKey);

/** The same preferences with those values that `chosen` has for some of them. */
export function applyPreferences(preferences: Preference[], chosen: Preference[]): Preference[] {
  const values = new Map(chosen.map(({ fieldKey, fieldValue }) => [fieldKey, fieldValue]));
  return preferences.map((preference) => ({
    ...preference,
    fieldValue: values.get(preference.fieldKey) ?? preference.fieldValue,
  }));
}

/** Those of a row that were chosen here and wait to be sent. */
export const pendingPreferences = ({
  userPreferences: all,
  changedKeys,
}: Row<typeof userPreferences>) =>
  (all ?? []).filter(({ fieldKey }) => !changedKeys || changedKeys.includes(fieldKey));

/** The chosen value, which of a unit is its number. */
export async function getPreference(key: string): Promise<string> {
  const row = await RanchPreferences.get();
  const chosen = row?.userPreferences?.find(({ fieldKey }) => fieldKey === key);
  if (!chosen) throw new Error(`The ranch has no ${key}`);
  return chosen.fieldValue;
}
