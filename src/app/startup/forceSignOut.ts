import { signOut } from '@/core/session/signOut';
import { signOutKeepingRecords } from '@/core/session/startAndEndSession';
import type { Dispatch, State } from '@/store/store';
import { clearPhoneIfAllSent } from '@/sync/pushUnsentRecords';

/**
 * Signs the user out although the user may not have asked for it, for example after the server has
 * ended the session. If the phone has unsent records, it keeps all data until the same user signs
 * in again. Otherwise the app deletes the data, because the user may have been removed from the
 * ranch, or the phone may be stolen.
 */
export const forceSignOut =
  () =>
  async (dispatch: Dispatch, getState: () => State): Promise<void> => {
    await dispatch(signOut(clearPhoneIfAllSent)).catch(console.warn);
    if (getState().user.token) await dispatch(signOutKeepingRecords());
  };
