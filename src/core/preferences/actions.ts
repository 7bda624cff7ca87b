import { database } from '@/database/database';
import type { Preference } from '@/database/tables/types';
import { isOnline } from '@/services/http/client';
import { NoAnswer } from '@/services/http/envelope';
import { asyncAction } from '@/store/asyncAction';
import type { Dispatch } from '@/store/store';
import { waitAtMost } from '@/utils/waitAtMost';
import { sendPreferences } from './push';
import { RanchPreferences } from './table';

const keepPreferences = asyncAction('UPDATE_USER_PREFERENCES', (userPreferences: Preference[]) =>
  database.write(async (writer) => {
    await RanchPreferences.set(writer, { userPreferences, updated: true });
    return RanchPreferences.get(writer);
  }),
);

/** How long anybody waits for a refusal; an answer that comes later is for the next sync to tell. */
const HEARD_MS = 2000;

async function send() {
  if (!(await isOnline())) return;
  await sendPreferences().catch((error) => {
    if (!(error instanceof NoAnswer)) throw error;
  });
}

/** The phone goes by the new preferences at once; they are sent now, or with a later sync. */
export const updateUserPreferences = (chosen: Preference[]) => async (dispatch: Dispatch) => {
  await dispatch(keepPreferences(chosen));
  await waitAtMost(HEARD_MS, send());
};
