import { database } from '@/database/database';
import { users } from '@/database/tables/session';
import en from '@/localization/en.json';
import { api } from '@/services/api';
import { AccessToken, isOnline } from '@/services/http/client';
import { accepted, Refusal } from '@/services/http/envelope';
import type { Credentials, SignIn } from '@/services/records';
import { getCredentials, resetCredentials, setCredentials } from '@/services/session/credentials';
import { endSession, sessionGuard } from '@/services/session/epoch';
import type { Dispatch } from '@/store/store';

const signedOut = { token: '', refreshToken: '' };

/** The sign-in that this phone's rows belong to. */
async function storedSession() {
  const [row] = await database.read.select().from(users).limit(1);
  return row;
}

/** Opens the session of an accepted sign-in; whoever comes to a phone of somebody else finds it empty. */
export async function setLoginData(dispatch: Dispatch, signIn: SignIn): Promise<void> {
  const { token, refreshToken, user, ranch, claims } = signIn;
  const before = await storedSession();
  if (before && before.user?.id !== user.id) await database.clear();
  await database.write(async (writer) => {
    await writer.delete(users);
    const now = Date.now();
    await writer.insert(users).values({
      user,
      ranch,
      claims,
      userPreferences: user.preferences,
      created_at: now,
      updated_at: now,
    });
  });
  Object.assign(AccessToken, { token, refreshToken });
  await setCredentials({ token, refreshToken });
  dispatch({ type: 'LOGIN_SUCCESS', payload: { token, refreshToken, user, ranch, claims } });
}

export const login = (credentials: Credentials) => async (dispatch: Dispatch) => {
  try {
    if (!(await isOnline())) throw new Refusal(en.NO_INETERNET);
    dispatch({ type: 'LOGIN_REQUEST' });
    await setLoginData(dispatch, accepted(await api.LOGIN(credentials)).result);
  } catch (error) {
    Object.assign(AccessToken, signedOut);
    dispatch({ type: 'LOGIN_FAILURE', payload: error });
    throw error;
  }
};

/** Brings the session of the last run back: its tokens from the secure store, its user from the database. */
export const getInitialized = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'GET_INITIALIZED_REQUEST' });
  try {
    const tokens = await getCredentials();
    const row = await storedSession();
    if (!tokens || !row) return;
    Object.assign(AccessToken, tokens);
    const { user, ranch, claims, userPreferences } = row;
    dispatch({
      type: 'GET_INITIALIZED_SUCCESS',
      payload: { ...tokens, user, ranch, claims, userPreferences },
    });
  } catch (error) {
    dispatch({ type: 'GET_INITIALIZED_FAILURE', payload: error });
    throw error;
  }
};

/** Takes the user's present record, whose rights may have changed. */
export const getUpdateUser = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'GET_UPDATED_USER_REQUEST' });
  try {
    if (!(await isOnline())) return;
    const stillSignedIn = sessionGuard();
    const data = await api.GET_USER({ platformTypeId: 401 });
    stillSignedIn();
    dispatch({ type: 'GET_UPDATED_USER_SUCCESS', payload: { data } });
  } catch (error) {
    dispatch({ type: 'GET_UPDATED_USER_FAILURE', payload: error });
    throw error;
  }
};

/**
 * Leaves nothing of this user on the phone. Every step runs whatever became of the others, and a
 * step that failed is told in the end.
 */
async function deleteLocalData(): Promise<void> {
  endSession();
  Object.assign(AccessToken, signedOut);
  const steps = await Promise.allSettled([resetCredentials(), database.clear()]);
  const failed = steps.find((step) => step.status === 'rejected');
  if (failed) throw failed.reason;
}

export const logout = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'LOGOUT_REQUEST' });
  try {
    await deleteLocalData();
  } catch (error) {
    dispatch({ type: 'LOGOUT_FAILURE', payload: error });
    throw error;
  } finally {
    dispatch({ type: 'LOGOUT_SUCCESS' });
  }
};
