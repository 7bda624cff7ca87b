import { database } from '@/database/database';
import type { Preference } from '@/database/tables/jsonTypes';
import { isOnline } from '@/services/http/client';
import { NoResponse } from '@/services/http/responseEnvelope';
import { asyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';
import { waitWithTimeout } from '@/utils/waitWithTimeout';
import { sendPreferences } from './push';
import {
  applyPreferences,
  pendingPreferences,
  preferenceKeys,
  RanchPreferences,
} from './storedPreferences';

/** Only what is chosen otherwise than before waits to be sent. */
const keepPreferences = asyncAction('UPDATE_USER_PREFERENCES', (chosen: Preference[]) =>
  database.write(async (writer) => {
    const before = await RanchPreferences.get(writer);
    const known = before?.userPreferences ?? [];
    const changed = chosen.filter(
      ({ fieldKey, fieldValue }) =>
        known.find((one) => one.fieldKey === fieldKey)?.fieldValue !== fieldValue,
    );
    const waiting = before?.updated ? preferenceKeys(pendingPreferences(before)) : [];
    await RanchPreferences.set(writer, {
      userPreferences: known.length > 0 ? applyPreferences(known, changed) : chosen,
      updated: waiting.length + changed.length > 0,
      changedKeys: [...new Set([...waiting, ...preferenceKeys(changed)])],
    });
    return RanchPreferences.get(writer);
  }),
);

/** How long anybody waits for a refusal; an answer that comes later is for the next sync to tell. */
const HEARD_MS = 2000;

async function send() {
  if (!(await isOnline())) return;
  await sendPreferences().catch((error) => {
    if (!(error instanceof NoResponse)) throw error;
  });
}

/** The phone goes by the new preferences at once; they are sent now, or with a later sync. */
export const updateUserPreferences = (chosen: Preference[]) => async (dispatch: Dispatch) => {
  await dispatch(keepPreferences(chosen));
  await waitWithTimeout(HEARD_MS, send());
};
