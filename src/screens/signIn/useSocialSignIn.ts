import type { RunAction } from '@/components/hooks/useActionRunner';
import {
  ONBOARDING_EVENT_INFO as events,
  signupSocialType,
  signupType,
} from '@/constants/analyticsEvents';
import { socialLogin } from '@/core/session/signInAndSignUp';
import type { ConfirmRecordDeletion } from '@/core/session/startAndEndSession';
import { t } from '@/localization/i18n';
import { socialSignIn } from '@/platform/socialSignIn';
import { getOnBoarding } from '@/services/analytics/trackEvent';
import type { SocialSignInRequest } from '@/services/apiTypes';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { RequestError } from '@/services/http/responseEnvelopeAndErrors';
import { useAppDispatch } from '@/store/store';
import { getLocalDateTime } from '@/utils/formatDates';

export type SocialProvider = SocialSignInRequest['provider'];

const names = { google: signupSocialType.GOOGLE, apple: signupSocialType.APPLE };

/**
 * Functions that send analytics events about signing in with Google or Apple, for each screen that
 * offers it.
 */
const analyticsByScreen = {
  Login: {
    started: (provider: SocialProvider) => getOnBoarding(events[`social_login_${provider}_click`]),
    succeeded(provider: SocialProvider) {
      getOnBoarding(events.login_type, signupType.SOCIAL);
      getOnBoarding(events.login_social_type, names[provider]);
      getOnBoarding(events.login_date, getLocalDateTime(new Date()));
    },
    failed: (provider: SocialProvider) => getOnBoarding(events[`social_login_${provider}_fail`]),
  },
  Signup: {
    started() {},
    succeeded(provider: SocialProvider) {
      const now = getLocalDateTime(new Date());
      getOnBoarding(events.user_reg_date, now);
      getOnBoarding(events.sign_up_type, signupType.SOCIAL);
      getOnBoarding(events.sign_up_social_type, names[provider]);
      getOnBoarding(events.signup_date, now);
    },
    failed() {},
  },
};

interface Options {
  screen: keyof typeof analyticsByScreen;
  languageId?: number;
  mayDiscard: ConfirmRecordDeletion;
  attempt: RunAction;
}

/**
 * Returns a function that signs the user in with a Google or Apple account, or creates an account
 * for the app with it.
 */
export function useSocialSignIn({ screen, languageId = 1, mayDiscard, attempt }: Options) {
  const dispatch = useAppDispatch();
  const analytics = analyticsByScreen[screen];

  return async (provider: SocialProvider) => {
    analytics.started(provider);
    const handler = provider === 'google' ? 'googleSignIn' : 'appleLogin';
    const context = `components => ${screen} => ${handler} exception error:`;
    const success = await attempt(context, async () => {
      if (!(await isOnline())) throw new RequestError(t('NO_INTERNET'));
      const authToken = await socialSignIn[provider]();
      if (authToken === undefined) return;
      await dispatch(socialLogin({ authToken, languageId, provider }, mayDiscard));
    });
    analytics[success ? 'succeeded' : 'failed'](provider);
  };
}
