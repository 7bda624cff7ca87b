import { setTimeout } from 'node:timers/promises';
import { type Backend, startBackend } from '../../../backend/server';
import { startProxy } from '../../../tests/helpers/networkProxy';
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
  await signInAndRegister();
});

const requestsTo = (path: string, after: number) =>
  backend.requests(after).filter((request) => request.path === path);
const refreshRequests = (after: number) => requestsTo('/account/refresh', after);

/**
 * Signs in and waits until the app has also sent the phone's id for push notifications to the
 * server.
 */
async function signInAndRegister() {
  const before = lastRequestNumber();
  await signIn(phone);
  while (!requestsTo('/account/add-device-detail', before)[0]?.status) await setTimeout(1);
}

const lastRequestNumber = () => backend.requests().at(-1)?.number ?? 0;
const alerts = () => phone.hardware.current.alerts;
const ranches = () => phone.api.GET_RANCH();

const body = (statusCode: number, errors: string[], success = false) => ({
  statusCode,
  success,
  message: 'Summary',
  errors,
  result: null,
});

test('requests with an expired token share one refresh and are sent again unchanged', async () => {
  const before = lastRequestNumber();
  backend.expireTokens();
  const batches = { ModifiedOn: '2026-03-05T10:00:00' };
  const answers = await Promise.all([ranches(), phone.api.GET_BATCHES(batches), ranches()]);
  expect(answers.every(({ success }) => success)).toBe(true);
  expect(refreshRequests(before)).toHaveLength(1);
  expect(requestsTo('/common/Batch-Activiy', before).map(({ query }) => query)).toEqual([
    batches,
    batches,
  ]);
  const { token } = phone.store.getState().user;
  expect([...phone.hardware.current.secrets.values()].join()).toContain(token);
});

describe('on a full phone', () => {
  let freeSpace: () => void;

  beforeEach(() => {
    const { secrets } = phone.hardware.current;
    const { set } = secrets;
    const warned = jest.spyOn(console, 'warn').mockImplementation();
    secrets.set = () => {
      throw new Error('No space left on device');
    };
    freeSpace = () => {
      secrets.set = set;
      warned.mockRestore();
    };
  });

  test('the user stays signed in for hours, also after a restart', async () => {
    for (let hour = 0; hour < 3; hour++) {
      backend.expireTokens();
      expect((await ranches()).success).toBe(true);
    }
    freeSpace();
    phone = await startPhone(backend.apiUrl, phone.hardware.current);
    expect((await ranches()).success).toBe(true);
    expect(alerts()).toEqual([]);
  });

  test('no token is renewed twice if the phone has space again before the next renewal', async () => {
    const before = lastRequestNumber();
    backend.expireTokens();
    await ranches();
    freeSpace();
    backend.expireTokens();
    await ranches();
    const [first, second] = refreshRequests(before).map(({ body }) => body);
    expect(second).not.toEqual(first);
  });
});

test('a rejected token refresh shows one message, whose button ends that session only', async () => {
  backend.expireTokens();
  const ended = body(400, ['This session has ended.']);
  backend.faults([{ path: '/account/refresh', body: ended }]);
  const before = lastRequestNumber();
  const outcomes = await Promise.allSettled([ranches(), ranches()]);
  await expect(ranches()).rejects.toThrow();
  expect(outcomes.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(refreshRequests(before)).toHaveLength(1);
  expect(alerts()).toMatchObject([
    { title: 'Session Expired', text: 'Your current session has been expired' },
  ]);

  const signOut = jest.fn();
  phone.setSessionExpiredHandler(signOut);
  backend.faults([]);
  await phone.store.dispatch(phone.signOutKeepingRecords());
  await signInAndRegister();
  alerts()[0]?.press();
  expect(signOut).not.toHaveBeenCalled();
  backend.expireTokens();
  expect((await ranches()).success).toBe(true);
});

test.each([
  ['a rejected refresh', { path: '/account/refresh', status: 401, body: '' }, 1],
  ['a rejection of the new tokens', { path: '/common/ranches', status: 401, body: '' }, 2],
  ['a refresh without a response', { path: '/account/refresh', drop: 'answer' as const }, 3],
  ['a refresh with a server error', { path: '/account/refresh', body: body(500, ['Down']) }, 1],
  [
    'a refresh with an error of the proxy server',
    { path: '/account/refresh', status: 502, body: body(400, ['Down']) },
    1,
  ],
])('%s makes the request fail', async (_, fault, expectedRefreshes) => {
  const before = lastRequestNumber();
  backend.expireTokens();
  backend.faults([fault]);
  await expect(ranches()).rejects.toThrow();
  expect(refreshRequests(before)).toHaveLength(expectedRefreshes);
  expect(alerts()).toEqual([]);
});

test('a request succeeds although the connection has broken while the app renewed its tokens', async () => {
  backend.expireTokens();
  backend.faults([{ path: '/account/refresh', times: 1, drop: 'answer' }]);
  expect((await ranches()).success).toBe(true);
});

test('a request of the last session is not sent again with the token of the next session', async () => {
  const before = lastRequestNumber();
  backend.expireTokens();
  backend.faults([{ path: '/common/ranches', delayMs: 200 }]);
  const late = expect(ranches()).rejects.toThrow();
  await phone.store.dispatch(phone.signOutKeepingRecords());
  await signInAndRegister();
  await late;
  while (!requestsTo('/common/ranches', before)[0]?.status) await setTimeout(1);
  await ranches();
  expect(requestsTo('/common/ranches', before)).toHaveLength(2);
});

test.each<[string, object, string]>([
  ['the errors', { body: body(500, ['One', 'Two']) }, 'One\nTwo'],
  ['the summary without errors', { body: body(403, []) }, 'Summary'],
  ['a name with any number in it', { body: body(500, ['Lot 401 is gone']) }, 'Lot 401 is gone'],
  ['no message of the HTTP client', { body: body(500, ['got status code 401']) }, ''],
  ['an error beside a success', { body: body(200, ['But']) }, 'But'],
  ['why the input was rejected', { status: 400, body: body(400, ['Too long']) }, 'Too long'],
  ['that there is no connection', { drop: 'request' }, 'No Internet Connection'],
  ['the same for a page of another server', { body: '<h1>Hotel</h1>' }, 'No Internet Connection'],
])('the message of an error contains %s', async (_, fault, text) => {
  backend.faults([{ path: '/common/ranches', ...fault }]);
  await expect(ranches()).rejects.toMatchObject({ message: text });
});

test.each([
  ['after a minute without a response, a request is not repeated', false, 'ERR_NETWORK', 1],
  ['a request is repeated if the phone was locked in the meantime', true, 'ECONNABORTED', 3],
])('%s', async (_, isLocked, code, expectedRequests) => {
  let time = Date.now();
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => time);
  const request = jest.spyOn(phone.sharedHttpClient, 'request').mockImplementation(async () => {
    time += 60_000;
    if (isLocked) phone.setAppInBackground(true);
    throw Object.assign(new Error('Network Error'), { isAxiosError: true, code });
  });
  await expect(ranches()).rejects.toThrow('No Internet Connection');
  clock.mockRestore();
  const sent = request.mock.calls.filter(([{ url }]) => url === '/common/ranches');
  expect(sent).toHaveLength(expectedRequests);
});

test('an upload without progress fails, so that the user can try again', async () => {
  let arrived = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrived = resolve;
  });
  const proxy = await startProxy(backend, () => {
    arrived();
    return new Promise(() => {});
  });
  phone = await startPhone(proxy.apiUrl, phone.hardware.current);
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  const form = new FormData();
  form.append('file', new Blob(['picture']), 'cow.jpg');
  const failure = phone.api.MEDIA_UPLOAD(form).catch(({ message }) => message);
  await arrival;
  jest.advanceTimersByTime(120_000);
  jest.useRealTimers();
  const outcome = await Promise.race([failure, setTimeout(1000, 'still running')]);
  proxy.close();
  expect(outcome).toBe('No Internet Connection');
});

test('an upload that makes progress has no time limit', async () => {
  const request = jest
    .spyOn(phone.sharedHttpClient, 'request')
    .mockReturnValue(new Promise(() => {}));
  jest.useFakeTimers();
  void phone.api.MEDIA_UPLOAD(new FormData());
  const { signal, onUploadProgress } = request.mock.lastCall?.[0] ?? {};
  jest.advanceTimersByTime(100_000);
  onUploadProgress?.({} as never);
  jest.advanceTimersByTime(100_000);
  jest.useRealTimers();
  expect(signal?.aborted).toBe(false);
});

test('no request is sent to the address of another server', async () => {
  const otherServer = await startBackend({ ranch: 'empty' });
  const url = `${otherServer.apiUrl}/common/ranches`;
  await phone.sharedHttpClient.request({ url }).catch(() => {});
  expect(otherServer.requests()).toEqual([]);
  await otherServer.close();
});

test('the response to rejected input is returned, not thrown', async () => {
  const rejected = body(400, ['No']);
  for (const status of [200, 422]) {
    backend.faults([{ path: '/common/ranches', status, body: rejected }]);
    expect(await ranches()).toEqual(rejected);
  }
});

test.each([200, 401, 403])(
  'a wrong password with HTTP status %i shows the error message',
  async (status) => {
    await phone.store.dispatch(phone.signOutKeepingRecords());
    const before = lastRequestNumber();
    backend.faults([{ path: '/account/login', status, body: body(401, ['Wrong password', 'x']) }]);
    await expect(signIn(phone)).rejects.toThrow(/^Wrong password/);
    expect(refreshRequests(before)).toEqual([]);
  },
);
