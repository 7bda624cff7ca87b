import { type AxiosError, isAxiosError } from 'axios';
import en from '@/localization/en.json';
import { alert } from '@/platform/alert';
import { store } from '@/store/store';
import { endpoints } from '../endpoints';
import type { TokenPair } from '../records';
import { setCredentials } from '../session/credentials';
import { sessionGuard, sessionSignal } from '../session/epoch';
import { AccessToken, sharedHttpClient } from './client';
import { type Envelope, getErrorMessage, Refusal } from './envelope';

const USED_RESET_LINK =
  'The reset password link has already been used. Please use your existing password to log in or tap on Forgot Password to change the password again';

let onSessionExpired = () => {};
/** Handed in at start: what follows when the user has read that the session has expired. */
export const whenSessionExpires = (signOut: () => void) => {
  onSessionExpired = signOut;
};

async function refreshAccessToken(): Promise<void> {
  const stillSignedIn = sessionGuard();
  const { data } = await sharedHttpClient.request<Envelope<TokenPair>>({
    method: endpoints.REFRESH_TOKEN.method,
    url: endpoints.REFRESH_TOKEN.path,
    data: { accessToken: AccessToken.token, refreshToken: AccessToken.refreshToken },
  });
  stillSignedIn();
  if (!data.success) {
    alert('Session Expired', 'Your current session has been expired', [
      { text: en.OK, onPress: onSessionExpired },
    ]);
    throw new Refusal(getErrorMessage(data));
  }
  const { token, refreshToken } = data.result;
  Object.assign(AccessToken, { token, refreshToken });
  store.dispatch({ type: 'UPDATE_USER_TOKEN_SUCCESS', payload: { token, refreshToken } });
  await setCredentials({ token, refreshToken });
}

let refreshing: Promise<void> | undefined;

/** One refresh at a time; whoever meets the expired token meanwhile waits for it. */
const refreshed = () => {
  refreshing ??= refreshAccessToken().finally(() => {
    refreshing = undefined;
  });
  return refreshing;
};

const isAbout = ({ config }: AxiosError, path: string) => config?.url === path;

/** Fails in words for the user, or sends the request again with a fresh token. */
export async function handleError(failure: unknown): Promise<Envelope<unknown>> {
  if (!isAxiosError(failure)) throw failure;
  if (failure.response?.status !== 401) throw new Refusal(getErrorMessage(failure));
  if (isAbout(failure, endpoints.RESET_PASSWORD.path)) throw new Refusal(USED_RESET_LINK);
  if (!failure.config || !AccessToken.refreshToken || isAbout(failure, endpoints.LOGIN.path)) {
    throw new Refusal(getErrorMessage(failure.response.data));
  }
  try {
    await refreshed();
  } catch (error) {
    throw error instanceof Refusal ? error : new Refusal(getErrorMessage(error));
  }
  return sharedHttpClient
    .request({ ...failure.config, signal: sessionSignal() })
    .then(({ data }) => data, handleError);
}
