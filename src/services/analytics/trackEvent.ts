import {
  type AnalyticsEvent,
  appendValueToEventDescription,
  decision,
} from '@/constants/analyticsEvents';
import { database } from '@/database/database';
import { newLocalId } from '@/database/localId';
import type { User } from '@/database/tables/jsonColumnContents';
import { mixPanel } from '@/database/tables/unsentAnalyticsEvents';
import { analytics, type Properties, type TrackedEvent } from '@/platform/analytics';
import { config } from '@/platform/config';
import { type State, store } from '@/store/store';
import { formatTime } from '@/utils/formatDurationsForAnalytics';
import { isOnline } from '../http/hasNetworkConnection';
import { createSessionGuard } from '../session/sessionGuard';

const MOBILE = 'Mobile';

const userProperties = (user: User): Properties => ({
  Username: user.fullName,
  Name: user.fullName,
  UserEmail: user.email,
  User_Role: user.roleName,
  User_Id: user.id,
  Role_Id: user.roleId,
});

/**
 * Adds the properties that the app sends only to Firebase, such as the user's language. The app
 * reads their values when it sends the event, not when the event occurs.
 */
const prepareAnalyticsProperties = ({ user }: State, properties: Properties): Properties => ({
  ...properties,
  platform_type: MOBILE,
  time_spent: formatTime(user.startTime),
  user_logged_in: user.userInfo ? decision.YES : decision.NO,
  ...(user.userInfo && {
    user_is_staff:
      config.STAFF_EMAIL_DOMAIN !== '' && user.userInfo.email.includes(config.STAFF_EMAIL_DOMAIN),
    user_language: user.language?.name,
  }),
});

const sendToFirebase = ({ properties, ...event }: TrackedEvent) =>
  analytics
    .sendToFirebase({
      ...event,
      properties: prepareAnalyticsProperties(store.getState(), properties),
    })
    .catch((error) => console.log('Error logging event:', error));

/**
 * Sends analytics events to Mixpanel, and then to Firebase. If Mixpanel does not get the events,
 * rejects, so that they are sent again later. A failure of Firebase is ignored.
 */
export async function sendAnalyticsEvents(events: TrackedEvent[]): Promise<void> {
  await analytics.sendToMixpanel(events);
  for (const event of events) void sendToFirebase(event);
}

/** Stores an analytics event of a signed-in user until the device has a connection. */
async function storeEvent({ id, name, properties }: TrackedEvent, stillSignedIn: () => void) {
  const propertiesJson = JSON.stringify({ ...properties, time: Date.now() });
  await database.write(async (writer) => {
    stillSignedIn();
    await writer.insert(mixPanel).values({ id, eventName: name, properties: propertiesJson });
  });
}

async function sendOrStore(name: string, eventProperties: Properties): Promise<void> {
  const stillSignedIn = createSessionGuard();
  const { userInfo } = store.getState().user;
  const properties = { ...eventProperties, ...(userInfo && userProperties(userInfo)) };
  const event = { id: newLocalId(), name, properties };
  if (!userInfo) return sendAnalyticsEvents([event]);
  try {
    if (await isOnline()) return await sendAnalyticsEvents([event]);
  } catch {
    // If an analytics event can't be sent because the connection breaks, the app stores it and
    // sends it later.
  }
  await storeEvent(event, stillSignedIn);
}

/**
 * Sends an analytics event about the use of the app: `trackEvent('Add Animal', { EarTag: 'A-104'
 * })`. Runs in the background and never throws an error.
 */
export function trackEvent(name: string, properties: Properties = {}): void {
  sendOrStore(name, properties).catch((error) => console.log('Error in tracking event', error));
}

/** Sends a predefined analytics event: `getOffBoarding(OFFBOARDING_EVENT_INFO.cattle_view)`. */
export const getOffBoarding = ({ eventName, eventDescription }: AnalyticsEvent) =>
  trackEvent(eventName, { 'Event Description:': eventDescription });

/**
 * Sends an analytics event with a value at the end of its description:
 * `getOnBoarding(ONBOARDING_EVENT_INFO.user_login_time, '1 minutes and 5 seconds.')`.
 */
export const getOnBoarding = (event: { eventName: string; eventDescription: string }, value = '') =>
  getOffBoarding(appendValueToEventDescription(event, value));
