import { isOnline } from '@/services/http/hasNetworkConnection';
import { createSessionGuard } from '@/services/session/sessionGuard';
import type { Dispatch } from '@/store/store';
import { fetchUser } from './accountRequests';

/**
 * Updates the signed-in user in the Redux store from the server, because the user's permissions may
 * have changed.
 */
export const getUpdateUser = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'GET_UPDATED_USER_REQUEST' });
  try {
    if (!(await isOnline())) return;
    const stillSignedIn = createSessionGuard();
    const data = await fetchUser();
    stillSignedIn();
    dispatch({ type: 'GET_UPDATED_USER_SUCCESS', payload: { data } });
  } catch (error) {
    dispatch({ type: 'GET_UPDATED_USER_FAILURE', payload: error });
    throw error;
  }
};
