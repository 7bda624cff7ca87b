import type { Attempt } from '@/components/hooks/useAttempt';
import {
  ONBOARDING_EVENT_INFO as events,
  signupSocialType,
  signupType,
} from '@/constants/analyticsEvents';
import type { MayDiscard } from '@/core/session/session';
import { socialLogin } from '@/core/session/signIn';
import { t } from '@/localization/i18n';
import { socialSignIn } from '@/platform/socialSignIn';
import { getOnBoarding } from '@/services/analytics/onboardingEvents';
import type { SocialSignInRequest } from '@/services/apiTypes';
import { isOnline } from '@/services/http/client';
import { RequestError } from '@/services/http/responseEnvelope';
import { useAppDispatch } from '@/store/store';
import { getLocalDateTime } from '@/utils/dates';

export type SocialProvider = SocialSignInRequest['provider'];

const names = { google: signupSocialType.GOOGLE, apple: signupSocialType.APPLE };

/** What each screen tells about the attempts made on it. */
const tales = {
  Login: {
    begun: (provider: SocialProvider) => getOnBoarding(events[`social_login_${provider}_click`]),
    ended(provider: SocialProvider) {
      getOnBoarding(events.login_type, signupType.SOCIAL);
      getOnBoarding(events.login_social_type, names[provider]);
      getOnBoarding(events.login_date, getLocalDateTime(new Date()));
    },
    failed: (provider: SocialProvider) => getOnBoarding(events[`social_login_${provider}_fail`]),
  },
  Signup: {
    begun() {},
    ended(provider: SocialProvider) {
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
  screen: keyof typeof tales;
  languageId?: number;
  mayDiscard: MayDiscard;
  attempt: Attempt;
}

/** Signing in, or up, with an account that somebody has elsewhere. */
export function useSocialSignIn({ screen, languageId = 1, mayDiscard, attempt }: Options) {
  const dispatch = useAppDispatch();
  const tale = tales[screen];

  return async (provider: SocialProvider) => {
    tale.begun(provider);
    const handler = provider === 'google' ? 'googleSignIn' : 'appleLogin';
    const place = `components => ${screen} => ${handler} exception error:`;
    const worked = await attempt(place, async () => {
      if (!(await isOnline())) throw new RequestError(t('NO_INTERNET'));
      const authToken = await socialSignIn[provider]();
      if (authToken === undefined) return;
      await dispatch(socialLogin({ authToken, languageId, provider }, mayDiscard));
    });
    tale[worked ? 'ended' : 'failed'](provider);
  };
}
