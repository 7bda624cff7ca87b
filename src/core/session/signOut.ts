import { t } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import type { Dispatch, State } from '@/store/store';
import { logout } from './session';

/** Leaves this phone to the next person. */
export const signOut = (emptyPhone?: () => Promise<unknown>) => async (dispatch: Dispatch) => {
  await dispatch(logout(emptyPhone));
  dispatch({ type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: false } });
};

/** The same for whoever has asked for it: they read it when they are still signed in. */
export const signOutOnRequest = () => async (dispatch: Dispatch, getState: () => State) => {
  try {
    await dispatch(signOut());
  } catch (error) {
    console.log('userLogout Error', error);
    if (getState().user.token) alert(t('SIGN_OUT'), t('SIGN_OUT_FAILED'), [{ text: t('OK') }]);
  }
};
