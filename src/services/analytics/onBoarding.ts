import { trackEvent } from './track';

const event = <const Description>(eventName: string, eventDescription: Description) => ({
  eventName,
  eventDescription,
});

/** What is told about people who are not signed in yet. A description that ends in a blank takes a value. */
export const ONBOARDING_EVENT_INFO = {
  onboarding_screens_skip_first: event('Onboarding_screens_skipfirst', {
    first_page: 'First page skipped',
    second_page: 'Second page skipped',
    all_page: 'Viewed all pages.',
  }),
  onboarding_screens_time: event('Onboarding_screens_time', 'Time spent on Onboarding screens : '),
  user_register_time: event('User_register_time', 'Time spent on Register screens : '),
  user_login_click_register: event(
    'User_login_clickregister',
    'To check how many users moved to register from Login screen.',
  ),
  user_login_time: event('User_login_time', 'Time spent on login screen : '),
  user_login_forgot_password: event(
    'User_login_forgotpass',
    'To check how many users used the forgot password functionality from the Login screen.',
  ),
  user_forgot_time: event('User_forgot_time', 'Time spent on Forgot Password screen : '),
  social_login_google_click: event(
    'social_login_google_click',
    'To check how many users clicked google login',
  ),
  social_login_google_fail: event(
    'social_login_google_fail',
    'To check how many users google login failed',
  ),
  social_login_apple_click: event(
    'social_login_apple_click',
    'To check how many users clicked apple login',
  ),
  social_login_apple_fail: event(
    'social_login_apple_fail',
    'To check how many users apple login failed',
  ),
  user_reg_date: event('user_reg_date', 'This user registration date is '),
  sign_up_type: event('sign_up_type', ''),
  sign_up_social_type: event('sign_up_social_type', ''),
  signup_date: event('signup_date', ''),
  login_type: event('login_type', ''),
  login_social_type: event('login_social_type', ''),
  login_date: event('login_date', ''),
} as const;

/** `getOnBoarding(ONBOARDING_EVENT_INFO.user_login_time, '1 minutes and 5 seconds.')` */
export const getOnBoarding = (
  { eventName, eventDescription }: { eventName: string; eventDescription: string },
  value = '',
) => trackEvent(eventName, { 'Event Description:': eventDescription + value });
