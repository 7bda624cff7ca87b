import { signupType } from '@/constants/analyticsEvents';
import type { IdAndName, User } from '@/database/tables/jsonColumnContents';
import { analytics } from '@/platform/analytics';
import { trackEvent } from '@/services/analytics/trackEvent';
import type { SignInResponse } from '@/services/apiTypes';
import { getLocalDateTime } from '@/utils/formatDates';

/** Sends the name, role and ranch of the signed-in user to the analytics service Mixpanel. */
async function setMixpanelUser(user: User, ranch?: IdAndName): Promise<void> {
  const profile = {
    $email: user.email,
    Role: user.roleName,
    'User Name': user.fullName,
    $name: user.fullName,
    'Ranch Name': ranch?.name,
    'Ranch Id': ranch?.id,
  };
  await analytics
    .setMixpanelProfile(String(user.id), profile)
    .catch((error) => console.log('Error in seting mixpanel user', error));
}

/** How the user has signed in or created an account. */
export interface SignInMethod {
  provider?: 'google' | 'apple';
  /** True if the user has just created an account with an e-mail address. */
  signedUp?: boolean;
}

export function trackSignIn(
  { user, ranch, isSocialSignup }: Pick<SignInResponse, 'user'> & Partial<SignInResponse>,
  { provider, signedUp }: SignInMethod,
) {
  void setMixpanelUser(user, ranch);
  const common = { Language: user.languageLocale, AnimalCount: user.animalCount };
  const signIn = {
    ...common,
    'Signup Date': getLocalDateTime(new Date()),
    'Signup Type': provider ? signupType.SOCIAL : signupType.EMAIL,
    ...(provider && { 'Social Login Type': provider }),
  };
  if (signedUp) trackEvent('Signup', { ...common, Email: user.email, User_Id: user.id });
  if (isSocialSignup) trackEvent('Signup', signIn);
  trackEvent('Login', signIn);
}
