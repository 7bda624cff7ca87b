import { t } from '@/localization/i18n';
import { api } from '@/services/api';
import { AccessToken, isOnline } from '@/services/http/client';
import { accepted, type Envelope, Refusal } from '@/services/http/envelope';
import type {
  Credentials,
  NewAccount,
  SignIn,
  SocialSignIn,
  TakenInvitation,
} from '@/services/records';
import type { Dispatch, State } from '@/store/store';
import { hasLeft, type MayDiscard, type Opening, setLoginData } from './session';

/** Every way in: asks the back end, and opens the session that it grants. */
const enter =
  (operation: 'LOGIN' | 'SIGNUP', ask: () => Promise<Envelope<SignIn>>, opening: Opening) =>
  async (dispatch: Dispatch, _getState: () => State): Promise<void> => {
    await hasLeft();
    try {
      if (!(await isOnline())) throw new Refusal(t('NO_INTERNET'));
      dispatch({ type: `${operation}_REQUEST` });
      const { result } = await ask();
      await dispatch(setLoginData(result, opening));
    } catch (error) {
      Object.assign(AccessToken, { token: '', refreshToken: '' });
      dispatch({ type: `${operation}_FAILURE`, payload: error });
      throw error;
    }
  };

export const login = (credentials: Credentials, mayDiscard?: MayDiscard) =>
  enter('LOGIN', async () => accepted(await api.LOGIN(credentials)), { mayDiscard });

export const socialLogin = (proof: SocialSignIn, mayDiscard?: MayDiscard) => {
  const ask = async () => {
    const answer = await api.SOCIAL_LOGIN(proof);
    return accepted(answer, answer.message);
  };
  return enter('LOGIN', ask, { mayDiscard, provider: proof.provider });
};

/** Opens an account with its first ranch, and signs its owner in. */
export const signup = (account: NewAccount, mayDiscard?: MayDiscard) => {
  const ask = async () => {
    const answer = await api.SIGNUP(account);
    return accepted(answer, answer.message);
  };
  return enter('SIGNUP', ask, { mayDiscard, signedUp: true });
};

/** Takes up an invitation, and signs the worker in. */
export const workerSignup = (invitation: TakenInvitation, mayDiscard?: MayDiscard) => {
  const ask = async () => {
    const answer = await api.WORKER_SIGNUP(invitation);
    return accepted(answer, answer.errors?.[0]);
  };
  return enter('SIGNUP', ask, { mayDiscard, signedUp: true });
};
