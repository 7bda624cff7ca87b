import { logout } from '@/core/session/session';
import type { Dispatch } from '@/store/store';

/** Leaves this phone to the next person. */
export const signOut = () => async (dispatch: Dispatch) => {
  await dispatch(logout());
  dispatch({ type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: false } });
};
