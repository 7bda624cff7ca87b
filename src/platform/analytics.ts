import { config } from './config';
import { getInstallationId } from './installationId';
import { redactSecrets } from './redactSecrets';

export type Properties = Record<string, unknown>;

export interface TrackedEvent {
  /** Random id of the event. If the app sends an event twice, Mixpanel counts it only once. */
  id: string;
  name: string;
  /**
   * Details of an analytics event. `User_Id` identifies the user. `time` is the time of the event;
   * the default is the current time.
   */
  properties: Properties;
}

/**
 * Sends data about the use of the app to the analytics services Mixpanel and Firebase. If the
 * settings contain no key for a service, it gets nothing.
 */
export interface Analytics {
  /** Sends up to 50 analytics events to Mixpanel in one request, the oldest first. */
  sendToMixpanel(events: TrackedEvent[]): Promise<void>;
  /**
   * Sends properties of a user, such as the name, to Mixpanel, which shows them on the user's page.
   */
  setMixpanelProfile(userId: string, person: Properties): Promise<void>;
  sendToFirebase(event: TrackedEvent): Promise<void>;
}

/**
 * Firebase accepts only a limited number of characters in the names and text values of analytics
 * events.
 */
const MAX_NAME_LENGTH = 40;
const MAX_TEXT_LENGTH = 100;

/**
 * Sends analytics events as form data. For other content, browsers would first send a request that
 * asks the service for permission.
 */
async function post(path: string, data: object[]) {
  const response = await fetch(config.MIXPANEL_URL + path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body: `data=${encodeURIComponent(JSON.stringify(data))}`,
  });
  if (!response.ok || (await response.text()) !== '1') throw new Error('Analytics: not accepted');
}

const getDistinctId = async ({ User_Id }: Properties) =>
  User_Id ? String(User_Id) : getInstallationId('analyticsId');

/** Firebase accepts only letters, digits and "_" in the names of analytics events. */
const toFirebaseName = (name: string) => name.replace(/\W+/g, '_').slice(0, MAX_NAME_LENGTH);

const toFirebaseValue = (value: unknown) =>
  typeof value === 'number'
    ? value
    : (typeof value === 'object' ? JSON.stringify(value) : String(value)).slice(0, MAX_TEXT_LENGTH);

export const analytics: Analytics = {
  async sendToMixpanel(events) {
    const token = config.MIXPANEL_TOKEN;
    if (!token) return;
    const mixpanelEvents = events.map(async ({ id, name, properties }) => ({
      event: name,
      properties: {
        time: Date.now(),
        ...redactSecrets(properties),
        token,
        distinct_id: await getDistinctId(properties),
        $insert_id: id,
      },
    }));
    await post('/track', await Promise.all(mixpanelEvents));
  },

  async setMixpanelProfile(userId, person) {
    const token = config.MIXPANEL_TOKEN;
    if (!token) return;
    const $set = redactSecrets(person);
    await post('/engage', [{ $token: token, $distinct_id: userId, $set }]);
  },

  async sendToFirebase({ name, properties }) {
    const { FIREBASE_MEASUREMENT_ID: id, FIREBASE_MEASUREMENT_SECRET: secret } = config;
    if (!id || !secret) return;
    const params = Object.entries(redactSecrets(properties)).filter(([, value]) => value != null);
    await fetch(
      `${config.FIREBASE_MEASUREMENT_URL}/mp/collect?measurement_id=${id}&api_secret=${secret}`,
      {
        method: 'POST',
        // Firebase lets web pages send analytics events but not read its response. The app does not
        // need the response.
        mode: 'no-cors',
        body: JSON.stringify({
          client_id: await getInstallationId('analyticsId'),
          events: [
            {
              name: toFirebaseName(name),
              params: Object.fromEntries(
                params.map(([property, value]) => [
                  toFirebaseName(property),
                  toFirebaseValue(value),
                ]),
              ),
            },
          ],
        }),
      },
    );
  },
};
