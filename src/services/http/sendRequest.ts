import { type AxiosRequestConfig, isAxiosError } from 'axios';
import { t } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { store } from '@/store/store';
import type { TokenPair } from '../apiTypes';
import { endpoints } from '../endpoints';
import { setCredentials } from '../session/credentials';
import { createSessionCheck, createSessionGuard, rejectOnSignOut } from '../session/sessionGuard';
import { AccessToken, REQUEST_TIMEOUT_MS, sharedHttpClient } from './client';
import {
  type Envelope,
  handleError,
  isRejected,
  RequestError,
  requireSuccess,
  toRequestError,
} from './responseEnvelope';

/**
 * Maximum number of token refreshes for one request, in case the server also rejects new tokens.
 */
const MAX_REFRESHES = 2;

let onSessionExpired = () => {};
/** Sets the function that is called after the user has confirmed the message "Session expired". */
export const setSessionExpiredHandler = (signOut: () => void) => {
  onSessionExpired = signOut;
};

/**
 * The last refresh token that the server has rejected. The user has been told, so no further
 * refresh is tried.
 */
let rejectedRefreshToken = '';

function showSessionExpired() {
  rejectedRefreshToken = AccessToken.refreshToken;
  const isCurrentSession = createSessionCheck();
  alert(t('SESSION_EXPIRED'), t('SESSION_EXPIRED_DESCRIPTION'), [
    // Another user may have signed in before the button is pressed.
    { text: t('OK'), onPress: () => isCurrentSession() && onSessionExpired() },
  ]);
}

async function refreshAccessToken(): Promise<void> {
  const stillSignedIn = createSessionGuard();
  const { token: accessToken, refreshToken } = AccessToken;
  if (refreshToken === rejectedRefreshToken) throw new RequestError('');
  const { method, path: url } = endpoints.REFRESH_TOKEN;
  const response = (await sharedHttpClient
    .request({ method, url, timeout: REQUEST_TIMEOUT_MS, data: { accessToken, refreshToken } })
    .then(
      ({ data }) => data,
      (error) => requireSuccess(handleError(error)),
    )) as Envelope<TokenPair | undefined>;
  stillSignedIn();
  if (!response.success || !response.result) {
    const error = toRequestError(response);
    if (response.success === false && isRejected(error)) showSessionExpired();
    throw error;
  }
  const newTokens = { token: response.result.token, refreshToken: response.result.refreshToken };
  // Stores the new tokens first, because the server deletes the old ones as soon as the new ones
  // are used.
  await setCredentials(newTokens).catch((error) => console.warn('setCredentials err: ', error));
  stillSignedIn();
  Object.assign(AccessToken, newTokens);
  store.dispatch({ type: 'UPDATE_USER_TOKEN_SUCCESS', payload: newTokens });
}

let runningRefresh: Promise<void> | undefined;

/** Refreshes the tokens. Parallel calls share one refresh. */
const refreshTokens = () => {
  runningRefresh ??= rejectOnSignOut(refreshAccessToken()).finally(() => {
    runningRefresh = undefined;
  });
  return runningRefresh;
};

/**
 * Returns the `Authorization` header of a request that was rejected because its access token has
 * expired.
 */
function findExpiredToken(error: unknown): string | undefined {
  if (!isAxiosError(error) || error.response?.status !== 401) return undefined;
  const { url, headers } = error.config ?? {};
  const signsIn = url === endpoints.LOGIN.path || url === endpoints.RESET_PASSWORD.path;
  return signsIn || !AccessToken.refreshToken ? undefined : String(headers?.Authorization);
}

/** Maximum number of retries for requests that only read, if the connection breaks. */
const MAX_RETRIES = 2;

/** Returns whether a request only reads data, so that it can be sent again safely. */
const isReadOnly = ({ method, url }: AxiosRequestConfig) =>
  method === 'GET' || url === endpoints.OFFLINE_SYNC_CHECK.path;

/**
 * Returns whether the connection broke before the response. Timeouts do not count, because the user
 * has already waited long enough.
 */
const isConnectionError = (error: unknown) =>
  isAxiosError(error) && !error.response && !/ABORTED|TIMEDOUT/.test(error.code ?? '');

/**
 * Sends a request and returns the body of the response. After an access token has expired,
 * refreshes it and sends the request again, unless the user has signed out.
 */
async function sendWithRetries(request: AxiosRequestConfig): Promise<unknown> {
  const stillSignedIn = createSessionGuard();
  let [refreshes, retries] = [0, 0];
  while (true) {
    try {
      return (await sharedHttpClient.request(request)).data;
    } catch (error) {
      if (isConnectionError(error) && isReadOnly(request) && retries < MAX_RETRIES) {
        stillSignedIn();
        retries += 1;
        continue;
      }
      const expiredHeader = findExpiredToken(error);
      if (expiredHeader === undefined || refreshes === MAX_REFRESHES) return handleError(error);
      refreshes += 1;
      stillSignedIn();
      // Another request may already have refreshed the token.
      if (expiredHeader === `Bearer ${AccessToken.token}`) await refreshTokens();
      stillSignedIn();
    }
  }
}

/** Sends a request and returns the body of the response. Rejects as soon as the user signs out. */
export const sendRequest = (request: AxiosRequestConfig): Promise<unknown> =>
  AccessToken.token ? rejectOnSignOut(sendWithRetries(request)) : sendWithRetries(request);
