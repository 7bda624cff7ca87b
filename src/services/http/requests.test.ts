import { setTimeout } from 'node:timers/promises';
import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, signIn, startPhone } from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;

beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
beforeEach(async () => {
  backend.faults([]);
  backend.reset('empty');
  phone = await startPhone(backend.apiUrl);
  await signInAndTell();
});

const about = (path: string, after: number) =>
  backend.requests(after).filter((request) => request.path === path);
const refreshes = (after: number) => about('/account/refresh', after);

/** Ends when the phone has also told its device's number. */
async function signInAndTell() {
  const before = now();
  await signIn(phone);
  while (!about('/account/add-device-detail', before)[0]?.status) await setTimeout(1);
}

const now = () => backend.requests().at(-1)?.number ?? 0;
const alerts = () => phone.hardware.current.alerts;
const ranches = () => phone.api.GET_RANCH();

const body = (statusCode: number, errors: string[], success = false) => ({
  statusCode,
  success,
  message: 'Summary',
  errors,
  result: null,
});

test('requests that meet an expired token share one refresh and are sent again as they were', async () => {
  const before = now();
  backend.expireTokens();
  const batches = { ModifiedOn: '2026-03-05T10:00:00' };
  const answers = await Promise.all([ranches(), phone.api.GET_BATCHES(batches), ranches()]);
  expect(answers.every(({ success }) => success)).toBe(true);
  expect(refreshes(before)).toHaveLength(1);
  expect(about('/common/Batch-Activiy', before).map(({ query }) => query)).toEqual([
    batches,
    batches,
  ]);
  const { token } = phone.store.getState().user;
  expect([...phone.hardware.current.secrets.values()].join()).toContain(token);
});

test('a session that the back end will not renew is told once, and its button ends it', async () => {
  backend.expireTokens();
  const ended = body(400, ['This session has ended.']);
  backend.faults([{ path: '/account/refresh', body: ended }]);
  const before = now();
  const outcomes = await Promise.allSettled([ranches(), ranches()]);
  await expect(ranches()).rejects.toThrow();
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(refreshes(before)).toHaveLength(1);
  expect(alerts()).toMatchObject([
    { title: 'Session Expired', text: 'Your current session has been expired' },
  ]);

  const signOut = jest.fn();
  phone.setSessionExpiredHandler(signOut);
  backend.faults([]);
  await phone.store.dispatch(phone.signOutKeepingRecords());
  await signInAndTell();
  alerts()[0]?.press();
  expect(signOut).not.toHaveBeenCalled();
  backend.expireTokens();
  expect((await ranches()).success).toBe(true);
});

test.each([
  ['a refresh that is itself refused', { path: '/account/refresh', status: 401, body: '' }, 1],
  ['fresh tokens that are refused as well', { path: '/common/ranches', status: 401, body: '' }, 2],
  ['a refresh that nobody answers', { path: '/account/refresh', drop: 'answer' as const }, 1],
  ['a refresh that meets an error', { path: '/account/refresh', body: body(500, ['Down']) }, 1],
  [
    'a refresh that meets an error of the server in front',
    { path: '/account/refresh', status: 502, body: body(400, ['Down']) },
    1,
  ],
])('%s ends the request', async (_, fault, asked) => {
  const before = now();
  backend.expireTokens();
  backend.faults([fault]);
  await expect(ranches()).rejects.toThrow();
  expect(refreshes(before)).toHaveLength(asked);
  expect(alerts()).toEqual([]);
});

test('a refusal of the last session’s token does not send its request for the next one', async () => {
  const before = now();
  backend.expireTokens();
  backend.faults([{ path: '/common/ranches', delayMs: 200 }]);
  const late = expect(ranches()).rejects.toThrow();
  await phone.store.dispatch(phone.signOutKeepingRecords());
  await signInAndTell();
  await late;
  while (!about('/common/ranches', before)[0]?.status) await setTimeout(1);
  await ranches();
  expect(about('/common/ranches', before)).toHaveLength(2);
});

test.each<[string, object, string]>([
  ['the errors', { body: body(500, ['One', 'Two']) }, 'One\nTwo'],
  ['the summary without errors', { body: body(403, []) }, 'Summary'],
  ['a name with any number in it', { body: body(500, ['Lot 401 is gone']) }, 'Lot 401 is gone'],
  ['nothing of what the transport told', { body: body(500, ['got status code 401']) }, ''],
  ['an error beside a success', { body: body(200, ['But']) }, 'But'],
  ['what the input was refused for', { status: 400, body: body(400, ['Too long']) }, 'Too long'],
  ['that nobody is there', { drop: 'request' }, 'No Internet Connection'],
  ['the same when a stranger answers', { body: '<h1>Hotel</h1>' }, 'No Internet Connection'],
])('a failure says %s', async (_, fault, text) => {
  backend.faults([{ path: '/common/ranches', ...fault }]);
  await expect(ranches()).rejects.toMatchObject({ message: text });
});

test('the token goes to the back end alone, whatever address a request names', async () => {
  const stranger = await startBackend({ ranch: 'empty' });
  const url = `${stranger.apiUrl}/common/ranches`;
  await phone.sharedHttpClient.request({ url }).catch(() => {});
  expect(stranger.requests()).toEqual([]);
  await stranger.close();
});

test('refused input comes back as an answer', async () => {
  const refused = body(400, ['No']);
  for (const status of [200, 422]) {
    backend.faults([{ path: '/common/ranches', status, body: refused }]);
    expect(await ranches()).toEqual(refused);
  }
});

test.each([200, 401, 403])('a wrong password answered with HTTP %i says so', async (status) => {
  await phone.store.dispatch(phone.signOutKeepingRecords());
  const before = now();
  backend.faults([{ path: '/account/login', status, body: body(401, ['Wrong password', 'x']) }]);
  await expect(signIn(phone)).rejects.toThrow(/^Wrong password/);
  expect(refreshes(before)).toEqual([]);
});
