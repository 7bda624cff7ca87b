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

/** Stands in for both services. */
const heard: { url?: string; body: string }[] = [];
let answer = '1';
const recorder = createServer(async (request, response) => {
  let body = '';
  for await (const part of request) body += part;
  heard.push({ url: request.url, body });
  response.end(answer);
});

const everything = () => JSON.stringify(heard.map(({ body }) => decodeURIComponent(body)));
const data = () => JSON.parse(new URLSearchParams(heard[0]?.body).get('data') ?? '');

beforeAll((done) => void recorder.listen(0, '127.0.0.1', done));
afterAll(() => recorder.close());
beforeEach(() => {
  const url = `http://127.0.0.1:${(recorder.address() as AddressInfo).port}`;
  heard.length = 0;
  answer = '1';
  Object.assign(config, {
    MIXPANEL_URL: url,
    FIREBASE_MEASUREMENT_URL: url,
    MIXPANEL_TOKEN: 'project',
    FIREBASE_MEASUREMENT_ID: 'G-1',
    FIREBASE_MEASUREMENT_SECRET: 'key',
  });
});

test('the first service gets an event with its user and its time, once', async () => {
  await analytics.sendToMixpanel([EVENT]);
  expect(heard[0]?.url).toBe('/track');
  expect(data()).toEqual([
    {
      event: 'Add Animal',
      properties: { ...EVENT.properties, token: 'project', distinct_id: '7', $insert_id: 'r1' },
    },
  ]);
});

test('events of people who are not signed in belong to this installation', async () => {
  await analytics.sendToMixpanel([{ ...EVENT, properties: {} }]);
  const [first] = data();
  heard.length = 0;
  await analytics.sendToMixpanel([{ ...EVENT, properties: {} }]);
  expect(first.properties.distinct_id).toMatch(/^\w{32}$/);
  expect(data()[0].properties.distinct_id).toBe(first.properties.distinct_id);
});

test('the second service gets names and values that it can take', async () => {
  await analytics.sendToFirebase(EVENT);
  expect(heard[0]?.url).toBe('/mp/collect?measurement_id=G-1&api_secret=key');
  expect(JSON.parse(heard[0]?.body ?? '').events).toEqual([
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

test('an event that was not accepted has not arrived', async () => {
  answer = '0';
  await expect(analytics.sendToMixpanel([EVENT])).rejects.toThrow();
});

test('no service hears of a token, a password or a mailed link', async () => {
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
  expect(heard).toHaveLength(3);
  expect(everything()).not.toContain(secret);
});

test('without keys nobody is told anything', async () => {
  Object.assign(config, { MIXPANEL_TOKEN: '', FIREBASE_MEASUREMENT_SECRET: '' });
  await analytics.sendToMixpanel([EVENT]);
  await analytics.setMixpanelProfile('7', {});
  await analytics.sendToFirebase(EVENT);
  expect(heard).toEqual([]);
});
