import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { analytics } from './analytics';
import { config } from './config';

jest.mock('./config', () => ({ config: {} }));
jest.mock('./keyValueStore', () => require('../../tests/doubles/keyValueStore'));

const EVENT = {
  id: 'r1',
  name: 'Add Animal',
  properties: { EarTag: 'A-104', 'Event Description:': { groups: ['Dry'] }, User_Id: 7, time: 5 },
};

/**
 * Requests that the app has sent to the test's own server instead of the analytics services
 * Mixpanel and Firebase.
 */
const requests: { url?: string; body: string }[] = [];
let responseText = '1';
const server = createServer(async (request, response) => {
  let body = '';
  for await (const part of request) body += part;
  requests.push({ url: request.url, body });
  response.end(responseText);
});

const allSentText = () => JSON.stringify(requests.map(({ body }) => decodeURIComponent(body)));
const sentData = () => JSON.parse(new URLSearchParams(requests[0]?.body).get('data') ?? '');

beforeAll((done) => void server.listen(0, '127.0.0.1', done));
afterAll(() => server.close());
beforeEach(() => {
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  requests.length = 0;
  responseText = '1';
  Object.assign(config, {
    MIXPANEL_URL: url,
    FIREBASE_MEASUREMENT_URL: url,
    MIXPANEL_TOKEN: 'project',
    FIREBASE_MEASUREMENT_ID: 'G-1',
    FIREBASE_MEASUREMENT_SECRET: 'key',
  });
});

test('Mixpanel gets an event with its user, its time and its id', async () => {
  await analytics.sendToMixpanel([EVENT]);
  expect(requests[0]?.url).toBe('/track');
  expect(sentData()).toEqual([
    {
      event: 'Add Animal',
      properties: { ...EVENT.properties, token: 'project', distinct_id: '7', $insert_id: 'r1' },
    },
  ]);
});

test('events without a signed-in user are sent with the id of the installation', async () => {
  await analytics.sendToMixpanel([{ ...EVENT, properties: {} }]);
  const [first] = sentData();
  requests.length = 0;
  await analytics.sendToMixpanel([{ ...EVENT, properties: {} }]);
  expect(first.properties.distinct_id).toMatch(/^\w{32}$/);
  expect(sentData()[0].properties.distinct_id).toBe(first.properties.distinct_id);
});

test('Firebase gets names and values that it accepts', async () => {
  await analytics.sendToFirebase(EVENT);
  expect(requests[0]?.url).toBe('/mp/collect?measurement_id=G-1&api_secret=key');
  expect(JSON.parse(requests[0]?.body ?? '').events).toEqual([
    {
      name: 'Add_Animal',
      params: {
        EarTag: 'A-104',
        Event_Description_: '{"groups":["Dry"]}',
        User_Id: 7,
        time: 5,
      },
    },
  ]);
});

test('sending rejects if Mixpanel does not accept an event', async () => {
  responseText = '0';
  await expect(analytics.sendToMixpanel([EVENT])).rejects.toThrow();
});

test('no service gets tokens, passwords or mailed links', async () => {
  const secret = 'qk3-Zx_81';
  const properties = {
    password: secret,
    request: { headers: { Authorization: `Bearer ${secret}` } },
    message: [
      `Refused: Bearer ${secret}`,
      `https://ranch.example/?redirectTo=x&token=${secret}&Email=a`,
    ],
    signed: `eyJhbGciOi.${secret}.${secret}`,
    long: 'a'.repeat(300_000),
  };
  await analytics.sendToMixpanel([{ ...EVENT, properties }]);
  await analytics.setMixpanelProfile('7', properties);
  await analytics.sendToFirebase({ ...EVENT, properties });
  expect(requests).toHaveLength(3);
  expect(allSentText()).not.toContain(secret);
});

test('without keys nothing is sent', async () => {
  Object.assign(config, { MIXPANEL_TOKEN: '', FIREBASE_MEASUREMENT_SECRET: '' });
  await analytics.sendToMixpanel([EVENT]);
  await analytics.setMixpanelProfile('7', {});
  await analytics.sendToFirebase(EVENT);
  expect(requests).toEqual([]);
});
