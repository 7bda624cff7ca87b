import type { AnalyticsEvent } from '@/constants/analyticsEvents';
import { trackEvent } from './trackEvent';

/** Sends a predefined analytics event: `getOffBoarding(OFFBOARDING_EVENT_INFO.cattle_view)`. */
export const getOffBoarding = ({ eventName, eventDescription }: AnalyticsEvent) =>
  trackEvent(eventName, { 'Event Description:': eventDescription });
