import { type AxiosError, type AxiosRequestConfig, isAxiosError } from 'axios';
import { t } from '@/localization/i18n';
import { alert } from '@/platform/alert';
import { store } from '@/store/store';
import type { TokenPair } from '../apiTypes';
import { endpoints } from '../endpoints';
import { createSessionCheck, createSessionGuard, rejectOnSignOut } from '../session/sessionGuard';
import { AccessToken, getTokensToRenew, setCredentials } from '../session/signInTokens';
import { REQUEST_TIMEOUT_MS, sharedHttpClient } from './httpClient';
import {
  createErrorFromResponse,
  createRequestError,
  type Envelope,
  getErrorMessage,
  isEnvelope,
  isRejectedByServer,
  NoResponseError,
  OutcomeUnknownError,
  RequestError,
  requireSuccess,
} from './responseEnvelopeAndErrors';

/**
 * Paths of the requests that check the user's password or tokens. If the server responds with the
 * HTTP status 401, it has refused them.
 */
const signInAndSignOutPaths: string[] = [
  endpoints.LOGIN.path,
  endpoints.REFRESH_TOKEN.path,
  endpoints.LOGOUT.path,
];

/**
 * Converts an error of the HTTP client to a `RequestError` with a message for the user. If the
 * server has refused the user's input, returns the server's response instead of throwing an error.
 */
function handleError(error: unknown): Envelope<unknown> {
  if (!isAxiosError(error)) throw error;
  const { response, config } = error;
  if (!response) throw new NoResponseError();
  const body: unknown = response.data;
  if (response.status === 401) {
    if (config?.url === endpoints.RESET_PASSWORD.path) throw new RequestError(t('RESET_LINK_USED'));
    const text = getErrorMessage(isEnvelope(body) ? body : error);
    if (signInAndSignOutPaths.includes(config?.url ?? '')) throw new RequestError(text);
    // The session has ended. That says nothing about the record in the request, which the server may
    // have accepted before.
    throw new OutcomeUnknownError(text);
  }
  if (isEnvelope(body) && body.statusCode === 401 && config?.url === endpoints.LOGIN.path) {
    throw new RequestError(body.errors?.[0] ?? '');
  }
  if (isEnvelope(body) && body.statusCode === 400) {
    if (response.status === 400) throw new RequestError(getErrorMessage(body));
    return body as Envelope<unknown>;
  }
  const text = getErrorMessage(error);
  throw isEnvelope(body)
    ? createRequestError(text, response.status, body.statusCode)
    : new OutcomeUnknownError(text);
}

/**
 * Maximum number of times that the app gets a new access token for one request. Without this limit,
 * it would continue forever if the server refuses new tokens, too.
 */
const MAX_REFRESHES = 2;

let onSessionExpired = () => {};
/** Sets the function that runs after the user has closed the message "Session expired". */
export const setSessionExpiredHandler = (signOut: () => void) => {
  onSessionExpired = signOut;
};

/**
 * The last refresh token that the server has refused. The user already knows that the session has
 * expired, so the app does not use this token again.
 */
let rejectedRefreshToken = '';

function showSessionExpired() {
  rejectedRefreshToken = AccessToken.refreshToken;
  const isCurrentSession = createSessionCheck();
  alert(t('SESSION_EXPIRED'), t('SESSION_EXPIRED_DESCRIPTION'), [
    // If another user has signed in before the message "Session expired" is closed, that user stays
    // signed in.
    { text: t('OK'), onPress: () => isCurrentSession() && onSessionExpired() },
  ]);
}

/** Maximum number of times that the app repeats a request after the connection has broken. */
const MAX_RETRIES = 2;

/**
 * Returns whether the app can safely send a request again. All of these requests change nothing on
 * the server, except the one for new tokens: the server accepts the old tokens until the app
 * exchanges the new ones, too.
 */
const isRepeatable = ({ method, url }: AxiosRequestConfig) =>
  method === 'GET' ||
  url === endpoints.OFFLINE_SYNC_CHECK.path ||
  url === endpoints.REFRESH_TOKEN.path;

let isAppInBackground = false;
let appSwitches = 0;
/**
 * Call this when the user leaves the app or returns to it. Phones stop an app in the background, and
 * its requests fail. The app then repeats those that it can safely send again, however much time has
 * passed.
 */
export const setAppInBackground = (isInBackground: boolean) => {
  isAppInBackground = isInBackground;
  appSwitches += 1;
};

/**
 * Returns whether a request has failed because the connection broke. If the server was only too
 * slow, returns false, because the user has already waited long enough.
 */
const isConnectionError = ({ code = '' }: AxiosError, startedAt: number) =>
  // Android reports the end of the time limit as a broken connection, too.
  !/ABORTED|TIMEDOUT/.test(code) && Date.now() - startedAt < REQUEST_TIMEOUT_MS;

/**
 * Sends a request to the server and returns the content of the response. If the connection breaks,
 * sends the request again, unless this could change something twice or the user has signed out.
 */
async function sendWithRetries(request: AxiosRequestConfig): Promise<unknown> {
  const stillSignedIn = createSessionGuard();
  let [retries, startedAt] = [0, Date.now()];
  while (true) {
    const switchesBefore = appSwitches;
    try {
      return (await sharedHttpClient.request(request)).data;
    } catch (error) {
      const wasInBackground = isAppInBackground || appSwitches !== switchesBefore;
      const isConnectionBroken =
        isAxiosError(error) &&
        !error.response &&
        (wasInBackground || isConnectionError(error, startedAt));
      if (!isConnectionBroken || !isRepeatable(request) || retries === MAX_RETRIES) throw error;
      stillSignedIn();
      retries += 1;
      if (wasInBackground) startedAt = Date.now();
    }
  }
}

async function refreshAccessToken(): Promise<void> {
  const stillSignedIn = createSessionGuard();
  if (AccessToken.refreshToken === rejectedRefreshToken) throw new RequestError('');
  const { token: accessToken, refreshToken } = await getTokensToRenew();
  stillSignedIn();
  const { method, path: url } = endpoints.REFRESH_TOKEN;
  const response = (await sendWithRetries({
    method,
    url,
    timeout: REQUEST_TIMEOUT_MS,
    data: { accessToken, refreshToken },
  }).catch((error) => requireSuccess(handleError(error)))) as Envelope<TokenPair | undefined>;
  stillSignedIn();
  if (!response.success || !response.result) {
    const error = createErrorFromResponse(response);
    if (response.success === false && isRejectedByServer(error)) showSessionExpired();
    throw error;
  }
  const newTokens = { token: response.result.token, refreshToken: response.result.refreshToken };
  await setCredentials(newTokens).catch((error) => console.warn('setCredentials err: ', error));
  stillSignedIn();
  Object.assign(AccessToken, newTokens);
  store.dispatch({ type: 'UPDATE_USER_TOKEN_SUCCESS', payload: newTokens });
}

let runningRefresh: Promise<void> | undefined;

/**
 * Gets a new access token and a new refresh token from the server. If several requests need new
 * tokens at the same time, the app asks for them only once.
 */
const refreshTokens = () => {
  runningRefresh ??= rejectOnSignOut(refreshAccessToken())
    .catch((error) => {
      // The session has expired. That says nothing about the request that needed the new tokens: it
      // may repeat an earlier request that the server has accepted.
      throw isRejectedByServer(error) ? new OutcomeUnknownError(error.message) : error;
    })
    .finally(() => {
      runningRefresh = undefined;
    });
  return runningRefresh;
};

/**
 * Returns the HTTP header with the access token that the server has refused because the token has
 * expired.
 */
function findExpiredToken(error: unknown): string | undefined {
  if (!isAxiosError(error) || error.response?.status !== 401) return undefined;
  const { url, headers } = error.config ?? {};
  const signsIn = url === endpoints.LOGIN.path || url === endpoints.RESET_PASSWORD.path;
  return signsIn || !AccessToken.refreshToken ? undefined : String(headers?.Authorization);
}

/**
 * Sends a request to the server and returns the content of the response. If the access token has
 * expired, gets a new one and sends the request again, unless the user has signed out.
 */
async function sendWithValidToken(request: AxiosRequestConfig): Promise<unknown> {
  const stillSignedIn = createSessionGuard();
  let refreshes = 0;
  while (true) {
    try {
      return await sendWithRetries(request);
    } catch (error) {
      const expiredHeader = findExpiredToken(error);
      if (expiredHeader === undefined || refreshes === MAX_REFRESHES) return handleError(error);
      refreshes += 1;
      stillSignedIn();
      // Gets a new access token only if no other request has already got one.
      if (expiredHeader === `Bearer ${AccessToken.token}`) await refreshTokens();
      stillSignedIn();
    }
  }
}

/**
 * Sends a request to the server and returns the content of the response. Rejects as soon as the
 * user signs out.
 */
export const sendRequest = (request: AxiosRequestConfig): Promise<unknown> =>
  AccessToken.token ? rejectOnSignOut(sendWithValidToken(request)) : sendWithValidToken(request);
