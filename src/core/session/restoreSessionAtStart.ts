import { keyValueStore } from '@/platform/keyValueStore';
import { AccessToken, getCredentials, setCredentials } from '@/services/session/signInTokens';
import { LEGACY_STORAGE_KEY } from '@/store/persistStore';
import type { Dispatch, State } from '@/store/store';
import { finishInterruptedSignOut, StoredUserManager } from './startAndEndSession';

/**
 * Moves the access tokens from the Redux store, where older versions kept them, to the secure
 * store.
 */
async function moveOldTokens({ user: { token, refreshToken = '' } }: State) {
  if (!token) return undefined;
  await setCredentials({ token, refreshToken });
  return { token, refreshToken };
}

/**
 * Signs the user in again when the app starts, with the tokens from the secure store and the user
 * from the database. If the tokens or the user are missing, nobody is signed in. Throws if the
 * tokens or the user can't be read.
 */
export const getInitialized = () => async (dispatch: Dispatch, getState: () => State) => {
  dispatch({ type: 'GET_INITIALIZED_REQUEST' });
  try {
    const tokens = (await getCredentials()) ?? (await moveOldTokens(getState()));
    await keyValueStore.remove(LEGACY_STORAGE_KEY).catch(console.warn);
    // Without tokens, nobody is signed in, so there is no need to wait for the database.
    const row = tokens && (await StoredUserManager.get());
    if (!row) {
      finishInterruptedSignOut(tokens);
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
