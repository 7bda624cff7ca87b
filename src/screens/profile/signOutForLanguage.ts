import { signOut } from '@/core/session/signOut';
import type { Dispatch } from '@/store/store';
import { clearIfAllSent, findUnsentRecords } from '@/sync/push';
import { pushNow } from '@/sync/sync';

/** Sends all pending records to the server and returns whether none are left on the phone. */
export const pushEverything = () => async (dispatch: Dispatch) =>
  (await pushNow(dispatch, false)) && (await findUnsentRecords()).length === 0;

/**
 * Signs the user out after a change of the language, because the server sends its texts in the new
 * language only after the next sign-in. If pending records can't be sent to the server, the user
 * stays signed in.
 */
export const signOutForLanguage = () => async (dispatch: Dispatch) => {
  if (await dispatch(pushEverything())) await dispatch(signOut(clearIfAllSent));
};
