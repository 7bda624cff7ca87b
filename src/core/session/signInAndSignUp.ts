import { t } from '@/localization/i18n';
import { api } from '@/services/api';
import type {
  SignInRequest,
  SignInResponse,
  SignUpRequest,
  SocialSignInRequest,
  WorkerSignUpRequest,
} from '@/services/apiTypes';
import { isOnline } from '@/services/http/hasNetworkConnection';
import {
  type Envelope,
  isRejectedByServer,
  RequestError,
  requireSuccess,
} from '@/services/http/responseEnvelopeAndErrors';
import { AccessToken } from '@/services/session/signInTokens';
import type { Dispatch } from '@/store/store';
import {
  type ConfirmRecordDeletion,
  type SessionStartOptions,
  setLoginData,
  waitForSignOut,
} from './startAndEndSession';

/** Sends a sign-in or sign-up request and starts the session that the server grants. */
const startSession =
  (
    operation: 'LOGIN' | 'SIGNUP',
    request: () => Promise<Envelope<SignInResponse>>,
    options: SessionStartOptions,
  ) =>
  async (dispatch: Dispatch): Promise<void> => {
    await waitForSignOut();
    try {
      if (!(await isOnline())) throw new RequestError(t('NO_INTERNET'));
      dispatch({ type: `${operation}_REQUEST` });
      const { result } = await request();
      await dispatch(setLoginData(result, options));
    } catch (error) {
      Object.assign(AccessToken, { token: '', refreshToken: '' });
      dispatch({ type: `${operation}_FAILURE`, payload: error });
      throw error;
    }
  };

export const login = (credentials: SignInRequest, confirmDiscard?: ConfirmRecordDeletion) =>
  startSession('LOGIN', async () => requireSuccess(await api.LOGIN(credentials)), {
    confirmDiscard,
  });

export const socialLogin = (proof: SocialSignInRequest, confirmDiscard?: ConfirmRecordDeletion) => {
  const request = async () => {
    const response = await api.SOCIAL_LOGIN(proof);
    return requireSuccess(response, response.message);
  };
  return startSession('LOGIN', request, { confirmDiscard, provider: proof.provider });
};

/** Creates an account with a ranch and signs the user in. */
export const signup = (account: SignUpRequest, confirmDiscard?: ConfirmRecordDeletion) => {
  const request = async () => {
    const response = await api.SIGNUP(account);
    return requireSuccess(response, response.message);
  };
  return startSession('SIGNUP', request, { confirmDiscard, signedUp: true });
};

/** Accepts the invitation of a worker to a ranch, and signs the worker in. */
export const workerSignup = (
  invitation: WorkerSignUpRequest,
  email: string,
  confirmDiscard?: ConfirmRecordDeletion,
) => {
  const request = async () => {
    const response = await api.WORKER_SIGNUP(invitation);
    if (response.success) return response;
    // An invitation works only once. If the response to an earlier sign-up was lost, the worker
    // already has an account with this password.
    const signIn = await api.LOGIN({ email, password: invitation.password }).catch((error) => {
      if (isRejectedByServer(error)) return null;
      throw error;
    });
    return signIn?.success ? signIn : requireSuccess(response, response.errors?.[0]);
  };
  return startSession('SIGNUP', request, { confirmDiscard, signedUp: true });
};
