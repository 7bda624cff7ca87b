import { database } from '@/database/database';
import { watermarks } from '@/database/pullWatermarks';
import { createSingleRowTableManager } from '@/database/singleRowTableManager';
import { users } from '@/database/tables/userAndRanchPreferences';
import { t } from '@/localization/i18n';
import { deleteSavedFiles } from '@/platform/downloadFile';
import { keyValueStore } from '@/platform/keyValueStore';
import { picturePicker } from '@/platform/picturePicker';
import { pushNotifications } from '@/platform/pushNotifications';
import { socialSignIn } from '@/platform/socialSignIn';
import { api } from '@/services/api';
import type { SignInResponse, TokenPair } from '@/services/apiTypes';
import {
  CancelledByUserError,
  isRejectedByServer,
  requireSuccess,
} from '@/services/http/responseEnvelopeAndErrors';
import { cancelWorkOfSession } from '@/services/session/sessionGuard';
import { AccessToken, resetCredentials, setCredentials } from '@/services/session/signInTokens';
import type { Dispatch, State } from '@/store/store';
import { singleFlight, waitAtMost } from '@/utils/promises';
import { asyncStorage_SaveKey, LOCAL_STORAGE_KEYS } from '@/utils/saveAndReadSettings';
import { getUpdateUser } from './accountRequests';
import { switchToUsersLanguage } from './languageSelection';
import { saveDeviceIds } from './registerDeviceForPushNotifications';
import { type SignInMethod, trackSignIn } from './trackSignIn';

const noTokens = { token: '', refreshToken: '' };

/** The user to whom the records in the local database belong. */
export const StoredUserManager = createSingleRowTableManager(users);

/**
 * Called when a user signs in while the local database still contains the records of another user,
 * with that user's name or email address. Returns whether these records may be deleted, including
 * unsent ones.
 */
export type ConfirmRecordDeletion = (previousUser?: string) => Promise<boolean>;

/**
 * The part of the server's sign-in response that the app needs to start a session. Only the token
 * and the user are required.
 */
type SessionData = Pick<SignInResponse, 'token' | 'user'> & Partial<SignInResponse>;

export interface SessionStartOptions extends SignInMethod {
  confirmDiscard?: ConfirmRecordDeletion;
}

/**
 * Returns whether the local records belong to the user who signs in. A worker who was removed from
 * the ranch and invited again has a new id, but the same email address.
 */
const ownsLocalRecords = (
  { user, ranch }: SessionData,
  previous: Awaited<ReturnType<typeof StoredUserManager.get>>,
): boolean =>
  previous?.user?.id === user.id ||
  (!!ranch &&
    previous?.ranch?.id === ranch.id &&
    previous.user?.email.toLowerCase() === user.email.toLowerCase());

/**
 * Starts a session after the server has accepted a sign-in. If the local records belong to another
 * user, they are deleted first.
 */
export const setLoginData =
  (
    signIn: SessionData,
    { confirmDiscard = async () => false, ...method }: SessionStartOptions = {},
  ) =>
  async (dispatch: Dispatch): Promise<void> => {
    const { token, refreshToken = '', user, ranch, claims } = signIn;
    const previous = await StoredUserManager.get();
    if (previous && !ownsLocalRecords(signIn, previous)) {
      const name = previous.user?.fullName || previous.user?.email;
      if (!(await confirmDiscard(name))) throw new CancelledByUserError();
      await database.clear();
    }
    const session = { user, ranch, claims, userPreferences: user.preferences };
    unsentSignOut = undefined;
    // Stores the new tokens before the new user. If the app is closed between these two steps, the
    // new user must not be combined with the tokens of the previous user.
    await setCredentials({ token, refreshToken }).catch((cause) => {
      throw new Error(t('PHONE_CANNOT_STORE'), { cause });
    });
    await database.write(async (writer) => {
      // The server translates the names in its records, such as breeds. If it now uses another
      // language, kept records are pulled again.
      if (previous?.user?.languageLocale !== user.languageLocale) await watermarks.clear(writer);
      await StoredUserManager.set(writer, session);
    });
    Object.assign(AccessToken, { token, refreshToken });
    await asyncStorage_SaveKey(LOCAL_STORAGE_KEYS.USER_DATA, user);
    dispatch(switchToUsersLanguage(user));
    dispatch({ type: 'RESET_SYNC_TIME' });
    // For new users, these Redux actions make the dashboard show the first steps, such as adding an
    // animal.
    if (method.signedUp || method.provider) {
      dispatch({ type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: true } });
      if (method.signedUp) dispatch({ type: 'USER_FIRST_LOGIN', payload: { data: true } });
    }
    dispatch({ type: 'LOGIN_SUCCESS', payload: { token, refreshToken, ...session } });
    trackSignIn(signIn, method);
    dispatch(saveDeviceIds());
  };

/** Registers this device for push notifications if the server does not know it yet. */
export const registerForPushNotifications =
  () => async (dispatch: Dispatch, getState: () => State) => {
    const wasRegistered = await dispatch(saveDeviceIds(getState().user.userInfo?.deviceIds));
    if (wasRegistered) await dispatch(getUpdateUser()).catch(console.log);
  };

/**
 * Deletes the user's data that is stored outside the database. Runs all steps even if one fails,
 * and then throws the first error.
 */
async function deleteUserData({ keepsRecords = false } = {}): Promise<void> {
  const steps = [
    // Deletes the tokens even if the records are kept. Otherwise, the next start of the app would
    // sign the user in again.
    async () => keepsRecords && resetCredentials(),
    () => keyValueStore.remove(LOCAL_STORAGE_KEYS.USER_DATA),
    // Early versions of the app stored the access token under this key.
    () => keyValueStore.remove('ACCESS_TOKEN'),
    socialSignIn.signOut,
    async () => picturePicker.deleteCopies(),
    async () => pushNotifications.clearAll(),
    deleteSavedFiles,
  ];
  const results = await Promise.allSettled(steps.map(async (step) => step()));
  const failed = results.find((result) => result.status === 'rejected');
  if (failed) throw failed.reason;
}

/**
 * The access tokens of the user who has signed out last. They are kept until the server has been
 * told about the sign-out.
 */
let unsentSignOut: TokenPair | undefined;

async function requestSignOut({ token, refreshToken }: TokenPair) {
  const deviceId = await pushNotifications.getDeviceId().catch(() => null);
  const send = (accessToken: string) =>
    api.LOGOUT({ deviceId }, { Authorization: `Bearer ${accessToken}` });
  try {
    await send(token);
  } catch (error) {
    if (!isRejectedByServer(error)) throw error;
    // If the access token has expired, the server rejects the sign-out. Renew the token and try
    // again.
    const renewed = requireSuccess(await api.REFRESH_TOKEN({ accessToken: token, refreshToken }));
    await send(renewed.result.token);
  }
}

/**
 * Tells the server about the last sign-out, so that this device gets no more push notifications.
 * The tokens stay in the secure store until the server has responded. Called again whenever the
 * device is back online.
 */
export const sendSignOut = singleFlight(async () => {
  const tokens = unsentSignOut;
  if (!tokens) return;
  try {
    await requestSignOut(tokens);
  } catch (error) {
    console.log('userLogout Error', error);
    if (!isRejectedByServer(error)) return;
  }
  // If a user has signed in since the sign-out, the secure store already contains the new tokens.
  if (unsentSignOut !== tokens) return;
  unsentSignOut = undefined;
  await resetCredentials().catch(console.warn);
});

/** Finishes a sign-out that was interrupted after the user's records were deleted. */
async function finishSignOut(tokens?: TokenPair) {
  // Throws if the database is open in another browser tab. A user may be signed in there, and this
  // user's data must not be deleted.
  await StoredUserManager.get();
  unsentSignOut = tokens;
  void sendSignOut();
  await deleteUserData();
}

/** Finishes an interrupted sign-out. The next sign-in waits until this has ended. */
export function finishInterruptedSignOut(tokens?: TokenPair) {
  runningSignOut = finishSignOut(tokens).catch(console.warn);
}

/**
 * Signs out. Deletes the user's records first, because the app treats the user as signed in while
 * the records exist. If the app is closed after that, its next start finishes the sign-out.
 */
async function signOut(dispatch: Dispatch, clearRecords?: () => Promise<unknown>) {
  dispatch({ type: 'LOGOUT_REQUEST' });
  const tokens = { ...AccessToken };
  cancelWorkOfSession();
  Object.assign(AccessToken, noTokens);
  try {
    await clearRecords?.();
  } catch (error) {
    console.warn('The records could not be deleted', error);
    Object.assign(AccessToken, tokens);
    const signOutError = new Error(t('SIGN_OUT_FAILED'));
    dispatch({ type: 'LOGOUT_FAILURE', payload: signOutError });
    throw signOutError;
  }
  if (tokens.token) unsentSignOut = tokens;
  void sendSignOut();
  try {
    await deleteUserData({ keepsRecords: !clearRecords });
  } catch (error) {
    dispatch({ type: 'LOGOUT_FAILURE', payload: error });
    throw error;
  } finally {
    // Cancels work that was started during the sign-out. Otherwise, this work could still store
    // data of the user who has signed out.
    cancelWorkOfSession();
    dispatch({ type: 'LOGOUT_SUCCESS' });
  }
}

let runningSignOut: Promise<unknown> = Promise.resolve();

export const startSignOut = (clearRecords?: () => Promise<unknown>) => (dispatch: Dispatch) => {
  const signedOut = signOut(dispatch, clearRecords);
  runningSignOut = signedOut.catch(() => {});
  return signedOut;
};

/** How long a sign-in waits for the server's response to the previous sign-out. */
const SIGN_OUT_TIMEOUT_MS = 3000;

/**
 * Waits until a running sign-out has ended. A sign-in must wait for this, because the sign-out
 * would end the new session, too.
 */
export const waitForSignOut = () =>
  runningSignOut.then(() => waitAtMost(SIGN_OUT_TIMEOUT_MS, sendSignOut()));

/**
 * Signs out but keeps the user's records, which may contain unsent changes. The same user finds
 * them again after signing in.
 */
export const signOutKeepingRecords = () => startSignOut();
