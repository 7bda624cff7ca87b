import { config } from './config';
import { getInstallationId } from './installationId';
import { redactSecrets } from './redactSecrets';

export type Properties = Record<string, unknown>;

export interface TrackedEvent {
  /** An event that is told twice under one id counts once. */
  id: string;
  name: string;
  /** `User_Id` names whose event it is, `time` when it was, if not now. */
  properties: Properties;
}

/** The two services that hear how the application is used. Without its key neither is told anything. */
export interface Analytics {
  /** Tells the first service, which takes up to 50 at once, oldest first. */
  sendToMixpanel(events: TrackedEvent[]): Promise<void>;
  /** What the first service shows about a user. */
  setMixpanelProfile(userId: string, person: Properties): Promise<void>;
  /** Tells the second service. */
  sendToFirebase(event: TrackedEvent): Promise<void>;
}

/** The most that the second service takes: letters of a name, letters of a text. */
const LONGEST_NAME = 40;
const LONGEST_TEXT = 100;

/** Forms, since browsers send those elsewhere without asking first. */
async function post(path: string, data: object[]) {
  const answer = await fetch(config.MIXPANEL_URL + path, {
    method: 'POST',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body: `data=${encodeURIComponent(JSON.stringify(data))}`,
  });
  if (!answer.ok || (await answer.text()) !== '1') throw new Error('Analytics: not accepted');
}

const whose = async ({ User_Id }: Properties) =>
  User_Id ? String(User_Id) : getInstallationId('analyticsId');

/** The second service knows words of letters, digits and "_" only. */
const word = (name: string) => name.replace(/\W+/g, '_').slice(0, LONGEST_NAME);

const plain = (value: unknown) =>
  typeof value === 'number'
    ? value
    : (typeof value === 'object' ? JSON.stringify(value) : String(value)).slice(0, LONGEST_TEXT);

export const analytics: Analytics = {
  async sendToMixpanel(events) {
    const token = config.MIXPANEL_TOKEN;
    if (!token) return;
    const told = events.map(async ({ id, name, properties }) => ({
      event: name,
      properties: {
        time: Date.now(),
        ...redactSecrets(properties),
        token,
        distinct_id: await whose(properties),
        $insert_id: id,
      },
    }));
    await post('/track', await Promise.all(told));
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
        // It has no answer for other sites' pages, and needs none.
        mode: 'no-cors',
        body: JSON.stringify({
          client_id: await getInstallationId('analyticsId'),
          events: [
            {
              name: word(name),
              params: Object.fromEntries(
                params.map(([property, value]) => [word(property), plain(value)]),
              ),
            },
          ],
        }),
      },
    );
  },
};
