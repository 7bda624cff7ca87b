import { t } from '@/localization/i18n';
import { api } from '@/services/api';
import type {
  SignInRequest,
  SignInResponse,
  SignUpRequest,
  SocialSignInRequest,
  WorkerSignUpRequest,
} from '@/services/apiTypes';
import { AccessToken, isOnline } from '@/services/http/client';
import { type Envelope, RequestError, requireSuccess } from '@/services/http/responseEnvelope';
import type { Dispatch, State } from '@/store/store';
import { type ConfirmDiscard, type SessionOptions, setLoginData, waitForSignOut } from './session';

/** Every way in: asks the back end, and opens the session that it grants. */
const enter =
  (
    operation: 'LOGIN' | 'SIGNUP',
    ask: () => Promise<Envelope<SignInResponse>>,
    opening: SessionOptions,
  ) =>
  async (dispatch: Dispatch, _getState: () => State): Promise<void> => {
    await waitForSignOut();
    try {
      if (!(await isOnline())) throw new RequestError(t('NO_INTERNET'));
      dispatch({ type: `${operation}_REQUEST` });
      const { result } = await ask();
      await dispatch(setLoginData(result, opening));
    } catch (error) {
      Object.assign(AccessToken, { token: '', refreshToken: '' });
      dispatch({ type: `${operation}_FAILURE`, payload: error });
      throw error;
    }
  };

export const login = (credentials: SignInRequest, mayDiscard?: ConfirmDiscard) =>
  enter('LOGIN', async () => requireSuccess(await api.LOGIN(credentials)), { mayDiscard });

export const socialLogin = (proof: SocialSignInRequest, mayDiscard?: ConfirmDiscard) => {
  const ask = async () => {
    const answer = await api.SOCIAL_LOGIN(proof);
    return requireSuccess(answer, answer.message);
  };
  return enter('LOGIN', ask, { mayDiscard, provider: proof.provider });
};

/** Opens an account with its first ranch, and signs its owner in. */
export const signup = (account: SignUpRequest, mayDiscard?: ConfirmDiscard) => {
  const ask = async () => {
    const answer = await api.SIGNUP(account);
    return requireSuccess(answer, answer.message);
  };
  return enter('SIGNUP', ask, { mayDiscard, signedUp: true });
};

/** Takes up an invitation, and signs the worker in. */
export const workerSignup = (invitation: WorkerSignUpRequest, mayDiscard?: ConfirmDiscard) => {
  const ask = async () => {
    const answer = await api.WORKER_SIGNUP(invitation);
    return requireSuccess(answer, answer.errors?.[0]);
  };
  return enter('SIGNUP', ask, { mayDiscard, signedUp: true });
};
