import { LOCAL_STORAGE_KEYS } from '@/constants/appConstants';
import { database } from '@/database/database';
import { singleRowTable } from '@/database/singleRowTable';
import { users } from '@/database/tables/account';
import { t } from '@/localization/i18n';
import { keyValueStore } from '@/platform/keyValueStore';
import { picturePicker } from '@/platform/picturePicker';
import { pushNotifications } from '@/platform/pushNotifications';
import { deleteSavedFiles } from '@/platform/saveFile';
import { socialSignIn } from '@/platform/socialSignIn';
import { api } from '@/services/api';
import type { SignInResponse, TokenPair } from '@/services/apiTypes';
import { AccessToken, isOnline } from '@/services/http/client';
import { CancelledByUser, isRejected, requireSuccess } from '@/services/http/responseEnvelope';
import { getCredentials, resetCredentials, setCredentials } from '@/services/session/credentials';
import { createSessionGuard, endSession } from '@/services/session/sessionGuard';
import { LEGACY_STORAGE_KEY } from '@/store/persist';
import type { Dispatch, State } from '@/store/store';
import { asyncStorage_SaveKey } from '@/utils/storage';
import { singleFlight } from '../shared/singleFlight';
import { fetchUser } from './account';
import { selectUsersLanguage } from './languages';
import { saveDeviceIds } from './registerDevice';
import { type SignInMethod, trackSignIn } from './trackSignIn';

const signedOut = { token: '', refreshToken: '' };

/** The sign-in that this phone's rows belong to. */
const StoredSession = singleRowTable(users);

/**
 * Asked when somebody signs in on a phone that still holds the ranch of another: may it be emptied,
 * with whatever was never sent?
 */
export type ConfirmDiscard = () => Promise<boolean>;

/** The least that opens a session. */
type Granted = Pick<SignInResponse, 'token' | 'user'> & Partial<SignInResponse>;

export interface SessionOptions extends SignInMethod {
  mayDiscard?: ConfirmDiscard;
}

/**
 * Opens the session of an accepted sign-in. The same user finds their rows again; another user finds
 * an empty phone.
 */
export const setLoginData =
  (signIn: Granted, { mayDiscard = async () => false, ...road }: SessionOptions = {}) =>
  async (dispatch: Dispatch, _getState: () => State): Promise<void> => {
    const { token, refreshToken = '', user, ranch, claims } = signIn;
    const before = await StoredSession.get();
    if (before && before.user?.id !== user.id) {
      if (!(await mayDiscard())) throw new CancelledByUser();
      await database.clear();
    }
    const session = { user, ranch, claims, userPreferences: user.preferences };
    untold = undefined;
    // Before the user's row: interrupted in between, it must not stand beside the tokens of the last user.
    await setCredentials({ token, refreshToken });
    await database.write((writer) => StoredSession.set(writer, session));
    Object.assign(AccessToken, { token, refreshToken });
    await asyncStorage_SaveKey(LOCAL_STORAGE_KEYS.USER_DATA, user);
    dispatch(selectUsersLanguage(user));
    dispatch({ type: 'RESET_SYNC_TIME' });
    // The dashboard helps newcomers with their first steps.
    if (road.signedUp || road.provider) {
      dispatch({ type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: true } });
      if (road.signedUp) dispatch({ type: 'USER_FIRST_LOGIN', payload: { data: true } });
    }
    dispatch({ type: 'LOGIN_SUCCESS', payload: { token, refreshToken, ...session } });
    trackSignIn(signIn, road);
    dispatch(saveDeviceIds());
  };

/** Earlier versions kept the tokens among the settings, which the store has just taken back. */
async function takeEarlierTokens({ user: { token, refreshToken = '' } }: State) {
  if (!token) return undefined;
  await setCredentials({ token, refreshToken });
  return { token, refreshToken };
}

/**
 * Brings the session of the last run back: its tokens from the secure store, its user from the database.
 * Nobody is signed in only where one of them is known to be missing; what can't be read fails.
 */
export const getInitialized = () => async (dispatch: Dispatch, getState: () => State) => {
  dispatch({ type: 'GET_INITIALIZED_REQUEST' });
  try {
    const tokens = (await getCredentials()) ?? (await takeEarlierTokens(getState()));
    await keyValueStore.remove(LEGACY_STORAGE_KEY).catch(console.warn);
    // Before a sign-in nobody waits for the database.
    const row = tokens && (await StoredSession.get());
    if (!row) {
      leaving = finishSignOut(tokens).catch(console.warn);
      dispatch({ type: 'LOGOUT_SUCCESS' });
      return;
    }
    Object.assign(AccessToken, tokens);
    const { user, ranch, claims } = row;
    dispatch({
      type: 'GET_INITIALIZED_SUCCESS',
      payload: {
        ...tokens,
        user: user ?? undefined,
        ranch: ranch ?? undefined,
        claims: claims ?? undefined,
      },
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
    const stillSignedIn = createSessionGuard();
    const data = await fetchUser();
    stillSignedIn();
    dispatch({ type: 'GET_UPDATED_USER_SUCCESS', payload: { data } });
  } catch (error) {
    dispatch({ type: 'GET_UPDATED_USER_FAILURE', payload: error });
    throw error;
  }
};

/** Tells the back end of this device where it does not know it yet, so that a push can be waited for. */
export const registerForPushNotifications =
  () => async (dispatch: Dispatch, getState: () => State) => {
    const isNew = await dispatch(saveDeviceIds(getState().user.userInfo?.deviceIds));
    if (isNew) await dispatch(getUpdateUser()).catch(console.log);
  };

/** Every step runs whatever became of the others, and one that failed is told in the end. */
async function forgetUser({ rowsStay = false } = {}): Promise<void> {
  const steps = [
    // Beside the rows, the tokens would sign their user in at the next start.
    async () => rowsStay && resetCredentials(),
    () => keyValueStore.remove(LOCAL_STORAGE_KEYS.USER_DATA),
    // An early version kept the token there.
    () => keyValueStore.remove('ACCESS_TOKEN'),
    socialSignIn.signOut,
    async () => picturePicker.deleteCopies(),
    async () => pushNotifications.clearAll(),
    deleteSavedFiles,
  ];
  const ends = await Promise.allSettled(steps.map(async (step) => step()));
  const failed = ends.find((end) => end.status === 'rejected');
  if (failed) throw failed.reason;
}

/** The tokens of the last sign-out, until the back end has heard of it. */
let untold: TokenPair | undefined;

async function endAtBackEnd({ token, refreshToken }: TokenPair) {
  const deviceId = await pushNotifications.getDeviceId().catch(() => null);
  const end = (accessToken: string) =>
    api.LOGOUT({ deviceId }, { Authorization: `Bearer ${accessToken}` });
  try {
    await end(token);
  } catch (error) {
    if (!isRejected(error)) throw error;
    // The access token may have expired since.
    const renewed = requireSuccess(await api.REFRESH_TOKEN({ accessToken: token, refreshToken }));
    await end(renewed.result.token);
  }
}

/**
 * Has the back end end the session of the last sign-out, so that this phone gets no more pushes. The
 * tokens stay in the secure store until the back end has answered. Called again with each new connection.
 */
export const sendSignOut = singleFlight(async () => {
  const tokens = untold;
  if (!tokens) return;
  try {
    await endAtBackEnd(tokens);
  } catch (error) {
    console.log('userLogout Error', error);
    if (!isRejected(error)) return;
  }
  // Somebody may have signed in meanwhile, whose tokens are stored now.
  if (untold !== tokens) return;
  untold = undefined;
  await resetCredentials().catch(console.warn);
});

/** Takes away what a sign-out that was cut off has left, beside the rows. */
async function finishSignOut(tokens?: TokenPair) {
  // In another tab, which then has the database, somebody may be signed in.
  await StoredSession.get();
  untold = tokens;
  void sendSignOut();
  await forgetUser();
}

/**
 * The rows go first: as long as they are there their user is signed in, and once they are gone the
 * next start does what is left to do.
 */
async function signOut(dispatch: Dispatch, emptyPhone?: () => Promise<unknown>) {
  dispatch({ type: 'LOGOUT_REQUEST' });
  const tokens = { ...AccessToken };
  endSession();
  Object.assign(AccessToken, signedOut);
  try {
    await emptyPhone?.();
  } catch (error) {
    console.warn('The phone could not be emptied', error);
    Object.assign(AccessToken, tokens);
    const failure = new Error(t('SIGN_OUT_FAILED'));
    dispatch({ type: 'LOGOUT_FAILURE', payload: failure });
    throw failure;
  }
  if (tokens.token) untold = tokens;
  void sendSignOut();
  try {
    await forgetUser({ rowsStay: !emptyPhone });
  } catch (error) {
    dispatch({ type: 'LOGOUT_FAILURE', payload: error });
    throw error;
  } finally {
    // What has begun meanwhile was begun for the user who has left.
    endSession();
    dispatch({ type: 'LOGOUT_SUCCESS' });
  }
}

let leaving: Promise<unknown> = Promise.resolve();

const leave = (emptyPhone?: () => Promise<unknown>) => (dispatch: Dispatch) => {
  const left = signOut(dispatch, emptyPhone);
  leaving = left.catch(() => {});
  return left;
};

/** A sign-in waits for this: what still runs of a sign-out would end the new session, too. */
export const waitForSignOut = () => leaving.then(sendSignOut);

/**
 * Leaves nothing of the user on the phone, not even what was never sent. If `emptyPhone` fails, they stay
 * signed in.
 */
export const logout = (emptyPhone: () => Promise<unknown> = () => database.clear()) =>
  leave(emptyPhone);

/** Signs out, but keeps the ranch's rows: they may hold unsent work, which the same user finds again. */
export const signOutKeepingRecords = () => leave();
