import { appendValueToEventDescription } from '@/constants/analyticsEvents';
import { getOffBoarding } from './sendEventWithDescription';

/**
 * Sends an analytics event with a value at the end of its description:
 * `getOnBoarding(ONBOARDING_EVENT_INFO.user_login_time, '1 minutes and 5 seconds.')`.
 */
export const getOnBoarding = (event: { eventName: string; eventDescription: string }, value = '') =>
  getOffBoarding(appendValueToEventDescription(event, value));
