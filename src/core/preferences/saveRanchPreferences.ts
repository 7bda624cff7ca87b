import { database } from '@/database/database';
import type { Preference } from '@/database/tables/jsonColumnContents';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { OutcomeUnknownError } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';
import { waitAtMost } from '@/utils/promises';
import { sendPreferences } from './push';
import { getUnsentPreferences, mergePreferences } from './storedRanchPreferences';
import { RanchPreferences } from './tableManager';

const getPreferenceKeys = (preferences: Preference[]) =>
  preferences.map(({ fieldKey }) => fieldKey);

/**
 * Stores the preferences that the user has chosen. Only changed preferences are marked for sending.
 */
const storePreferences = createAsyncAction('UPDATE_USER_PREFERENCES', (chosen: Preference[]) =>
  database.write(async (writer) => {
    const before = await RanchPreferences.get(writer);
    const stored = before?.userPreferences ?? [];
    const changed = chosen.filter(
      ({ fieldKey, fieldValue }) =>
        stored.find((preference) => preference.fieldKey === fieldKey)?.fieldValue !== fieldValue,
    );
    const pendingKeys = before?.updated ? getPreferenceKeys(getUnsentPreferences(before)) : [];
    await RanchPreferences.set(writer, {
      userPreferences: stored.length > 0 ? mergePreferences(stored, changed) : chosen,
      updated: pendingKeys.length + changed.length > 0,
      changedKeys: [...new Set([...pendingKeys, ...getPreferenceKeys(changed)])],
    });
    return RanchPreferences.get(writer);
  }),
);

/**
 * How long the user waits for the server's response after saving preferences. If the server rejects
 * them later, the next sync reports it.
 */
const MAX_WAIT_MS = 2000;

async function sendIfOnline() {
  if (!(await isOnline())) return;
  await sendPreferences().catch((error) => {
    if (!(error instanceof OutcomeUnknownError)) throw error;
  });
}

/**
 * Stores changed preferences of the ranch and sends them at once. If the server can't be reached or
 * has an error, a later sync sends them.
 */
export const updateUserPreferences = (chosen: Preference[]) => async (dispatch: Dispatch) => {
  await dispatch(storePreferences(chosen));
  await waitAtMost(MAX_WAIT_MS, sendIfOnline());
};
