import type { Dispatch } from '@/store/store';
import { logout } from './session';

/** Leaves this phone to the next person. */
export const signOut = () => async (dispatch: Dispatch) => {
  await dispatch(logout());
  dispatch({ type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: false } });
};
