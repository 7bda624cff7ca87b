import { signOut } from '@/core/session/signOut';
import type { Dispatch } from '@/store/store';
import { clearPhoneIfAllSent, findUnsentRecords } from '@/sync/pushUnsentRecords';
import { pushWithoutPull } from '@/sync/sync';

/** Sends all pending records to the server and returns whether none are left on the phone. */
export const sendPendingRecords = () => async (dispatch: Dispatch) =>
  (await pushWithoutPull(dispatch, false)) && (await findUnsentRecords()).length === 0;

/**
 * Signs the user out after a change of the language, because the server sends its texts in the new
 * language only after the next sign-in. If pending records can't be sent to the server, the user
 * stays signed in.
 */
export const signOutAfterLanguageChange = () => async (dispatch: Dispatch) => {
  if (await dispatch(sendPendingRecords())) await dispatch(signOut(clearPhoneIfAllSent));
};
