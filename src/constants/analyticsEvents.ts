/**
 * Name and description of an analytics event. Never change these texts, because existing reports
 * search for them.
 */
export interface AnalyticsEvent {
  eventName: string;
  eventDescription: string | Readonly<Record<string, unknown>>;
}

/** Appends a value, such as a duration, to the description of an analytics event. */
export const appendValueToEventDescription = (
  { eventName, eventDescription }: { eventName: string; eventDescription: string },
  value: string,
): AnalyticsEvent => ({ eventName, eventDescription: eventDescription + value });

/**
 * Names of the analytics events that contain a whole record, such as an animal, instead of a
 * description.
 */
export const EVENTS_WITH_WHOLE_RECORD = {
  performed_activity: 'performed_activity',
  added_finance: 'added_finance',
  added_animal: 'added_animal',
  updated_animal: 'updated_animal',
  added_pasture: 'added_pasture',
  contact_request: 'contact_request',
  delete_request: 'delete_request',
  sync_request: 'sync_completed',
} as const;

/**
 * Names and descriptions of the analytics events before and during sign-in. The app can add a value
 * to the description, such as the type of the sign-in.
 */
export const ONBOARDING_EVENT_INFO = {
  onboarding_screens_skip_first: {
    eventName: 'Onboarding_screens_skipfirst',
    eventDescription: {
      first_page: 'First page skipped',
      second_page: 'Second page skipped',
      all_page: 'Viewed all pages.',
    },
  },
  onboarding_screens_time: {
    eventName: 'Onboarding_screens_time',
    eventDescription: 'Time spent on Onboarding screens : ',
  },
  user_register_time: {
    eventName: 'User_register_time',
    eventDescription: 'Time spent on Register screens : ',
  },
  user_login_click_register: {
    eventName: 'User_login_clickregister',
    eventDescription: 'To check how many users moved to register from Login screen.',
  },
  user_login_time: {
    eventName: 'User_login_time',
    eventDescription: 'Time spent on login screen : ',
  },
  user_login_forgot_password: {
    eventName: 'User_login_forgotpass',
    eventDescription:
      'To check how many users used the forgot password functionality from the Login screen.',
  },
  user_forgot_time: {
    eventName: 'User_forgot_time',
    eventDescription: 'Time spent on Forgot Password screen : ',
  },
  social_login_google_click: {
    eventName: 'social_login_google_click',
    eventDescription: 'To check how many users clicked google login',
  },
  social_login_google_fail: {
    eventName: 'social_login_google_fail',
    eventDescription: 'To check how many users google login failed',
  },
  social_login_apple_click: {
    eventName: 'social_login_apple_click',
    eventDescription: 'To check how many users clicked apple login',
  },
  social_login_apple_fail: {
    eventName: 'social_login_apple_fail',
    eventDescription: 'To check how many users apple login failed',
  },
  user_reg_date: {
    eventName: 'user_reg_date',
    eventDescription: 'This user registration date is ',
  },
  sign_up_type: { eventName: 'sign_up_type', eventDescription: '' },
  sign_up_social_type: { eventName: 'sign_up_social_type', eventDescription: '' },
  signup_date: { eventName: 'signup_date', eventDescription: '' },
  login_type: { eventName: 'login_type', eventDescription: '' },
  login_social_type: { eventName: 'login_social_type', eventDescription: '' },
  login_date: { eventName: 'login_date', eventDescription: '' },
} as const;

/** Texts that the app sends as values of properties in analytics events. */
export const decision = { YES: 'Yes', NO: 'No' } as const;
export const connectivityStatus = { online: 'online', offline: 'offline' } as const;
export const signupType = { SOCIAL: 'Social', EMAIL: 'Email' } as const;
export const signupSocialType = { GOOGLE: 'Google', APPLE: 'Apple' } as const;
