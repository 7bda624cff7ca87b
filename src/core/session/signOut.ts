import { database } from '@/database/database';
import { t } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import type { Dispatch, State } from '@/store/store';
import { startSignOut } from './startAndEndSession';

/**
 * Signs out and deletes all records of the user, including unsent ones. If `clearRecords` fails,
 * the user stays signed in.
 */
export const logout = (clearRecords: () => Promise<unknown> = () => database.clear()) =>
  startSignOut(clearRecords);

/**
 * Signs out and deletes the user's records. `clearRecords` can delete them in another way than the
 * default.
 */
export const signOut = (clearRecords?: () => Promise<unknown>) => async (dispatch: Dispatch) => {
  await dispatch(logout(clearRecords));
  dispatch({ type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: false } });
};

/**
 * Signs out because the user has asked for it. If this fails and the user is still signed in, shows
 * an alert.
 */
export const signOutOrShowAlert = () => async (dispatch: Dispatch, getState: () => State) => {
  try {
    await dispatch(signOut());
  } catch (error) {
    console.log('userLogout Error', error);
    if (getState().user.token) alert(t('SIGN_OUT'), t('SIGN_OUT_FAILED'), [{ text: t('OK') }]);
  }
};
