import { signOut } from '@/core/session/signOut';
import type { Dispatch } from '@/store/store';
import { clearIfAllSent, findUnsentRecords } from '@/sync/push';
import { pushNow } from '@/sync/sync';

/** Sends what waits. True when nothing is left. */
export const pushEverything = () => async (dispatch: Dispatch) =>
  (await pushNow(dispatch, false)) && (await findUnsentRecords()).length === 0;

/**
 * The ranch's lists come in the new language with the next sign-in. What was recorded since the
 * change goes out first; if it can't, the user stays signed in.
 */
export const signOutForLanguage = () => async (dispatch: Dispatch) => {
  if (await dispatch(pushEverything())) await dispatch(signOut(clearIfAllSent));
};
