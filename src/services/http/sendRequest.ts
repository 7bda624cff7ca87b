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

/** A back end that refuses even the tokens it has just renewed must not keep us asking for ever. */
const RENEWALS = 2;

let onSessionExpired = () => {};
/** Handed in at start: what follows when the user has read that the session has expired. */
export const setSessionExpiredHandler = (signOut: () => void) => {
  onSessionExpired = signOut;
};

/** The token that the back end will not renew. The user knows, so it is not asked again. */
let ended = '';

function tellExpired() {
  ended = AccessToken.refreshToken;
  const runs = createSessionCheck();
  alert(t('SESSION_EXPIRED'), t('SESSION_EXPIRED_DESCRIPTION'), [
    // Somebody else may have signed in before the button is pressed.
    { text: t('OK'), onPress: () => runs() && onSessionExpired() },
  ]);
}

async function refreshAccessToken(): Promise<void> {
  const stillSignedIn = createSessionGuard();
  const { token: accessToken, refreshToken } = AccessToken;
  if (refreshToken === ended) throw new RequestError('');
  const { method, path: url } = endpoints.REFRESH_TOKEN;
  const answer = (await sharedHttpClient
    .request({ method, url, timeout: REQUEST_TIMEOUT_MS, data: { accessToken, refreshToken } })
    .then(
      ({ data }) => data,
      (failure) => requireSuccess(handleError(failure)),
    )) as Envelope<TokenPair | undefined>;
  stillSignedIn();
  if (!answer.success || !answer.result) {
    const failure = toRequestError(answer);
    if (answer.success === false && isRejected(failure)) tellExpired();
    throw failure;
  }
  const pair = { token: answer.result.token, refreshToken: answer.result.refreshToken };
  // The back end forgets the old pair when it sees the new one, so that must be on the phone first.
  await setCredentials(pair).catch((error) => console.warn('setCredentials err: ', error));
  stillSignedIn();
  Object.assign(AccessToken, pair);
  store.dispatch({ type: 'UPDATE_USER_TOKEN_SUCCESS', payload: pair });
}

let refreshing: Promise<void> | undefined;

/** One refresh at a time; whoever meets the expired token meanwhile waits for it. */
const refreshed = () => {
  refreshing ??= rejectOnSignOut(refreshAccessToken()).finally(() => {
    refreshing = undefined;
  });
  return refreshing;
};

/** The token that was refused, when it was one that can be renewed. */
function expiredToken(failure: unknown): string | undefined {
  if (!isAxiosError(failure) || failure.response?.status !== 401) return undefined;
  const { url, headers } = failure.config ?? {};
  const signsIn = url === endpoints.LOGIN.path || url === endpoints.RESET_PASSWORD.path;
  return signsIn || !AccessToken.refreshToken ? undefined : String(headers?.Authorization);
}

/** How often a question is asked again whose answer was lost on the way. */
const REPEATS = 2;

/** Asking changes nothing at the back end, however often it hears it. */
const onlyAsks = ({ method, url }: AxiosRequestConfig) =>
  method === 'GET' || url === endpoints.OFFLINE_SYNC_CHECK.path;

/** The line broke. Who waited in vain for an answer has waited long enough. */
const isCutOff = (failure: unknown) =>
  isAxiosError(failure) && !failure.response && !/ABORTED|TIMEDOUT/.test(failure.code ?? '');

/**
 * The body of the answer. A request that meets an expired token is sent again with a fresh one, as
 * long as the same person is signed in.
 */
async function answered(request: AxiosRequestConfig): Promise<unknown> {
  const stillSignedIn = createSessionGuard();
  let [renewals, repeats] = [0, 0];
  while (true) {
    try {
      return (await sharedHttpClient.request(request)).data;
    } catch (failure) {
      if (isCutOff(failure) && onlyAsks(request) && repeats < REPEATS) {
        stillSignedIn();
        repeats += 1;
        continue;
      }
      const expired = expiredToken(failure);
      if (expired === undefined || renewals === RENEWALS) return handleError(failure);
      renewals += 1;
      stillSignedIn();
      // Another request may have renewed it meanwhile.
      if (expired === `Bearer ${AccessToken.token}`) await refreshed();
      stillSignedIn();
    }
  }
}

/** Nobody waits for the answer to a user who has signed out. */
export const sendRequest = (request: AxiosRequestConfig): Promise<unknown> =>
  AccessToken.token ? rejectOnSignOut(answered(request)) : answered(request);
