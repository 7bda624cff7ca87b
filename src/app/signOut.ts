import { logout } from '@/core/session/session';
import { push } from '@/platform/push';
import { api } from '@/services/api';
import type { Dispatch } from '@/store/store';

/** Leaves this phone to the next person; pushes for the last one no longer reach it. */
export const signOut = () => async (dispatch: Dispatch) => {
  const deviceId = await push.deviceId().catch(() => null);
  // Whether the back end hears of it or not, nothing stays here.
  if (deviceId) api.LOGOUT({ deviceId }).catch((error) => console.log('userLogout Error', error));
  await dispatch(logout());
  dispatch({ type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: false } });
};
