import { oneRow } from '@/database/oneRow';
import { userPreferences } from '@/database/tables/session';

/** What the ranch has chosen for itself: its units, its currency. */
export const RanchPreferences = oneRow(userPreferences);

/** The chosen value, which of a unit is its number. */
export async function getPreference(key: string): Promise<string> {
  const row = await RanchPreferences.get();
  const chosen = row?.userPreferences?.find(({ fieldKey }) => fieldKey === key);
  if (!chosen) throw new Error(`The ranch has no ${key}`);
  return chosen.fieldValue;
}
