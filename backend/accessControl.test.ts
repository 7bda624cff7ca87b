import { request } from 'node:http';
import {
  createApiClient,
  createSignedInClient,
  DEMO_OWNER_LOGIN,
  SECOND_RANCH_SIGN_UP,
} from './apiClientForTests';
import { type Backend, startBackend } from './server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());

/**
 * Sends an HTTP request with the given `Origin` and `Host` headers, which `fetch` can't set.
 * Returns the HTTP status.
 */
const statusFor = (
  headers: Record<string, string>,
  path = '/api/common/language',
  body?: string,
): Promise<number | undefined> =>
  new Promise((resolve, reject) => {
    request(backend.url + path, { headers, method: body ? 'POST' : 'GET' }, (response) =>
      response.resume().on('end', () => resolve(response.statusCode)),
    )
      .on('error', reject)
      .end(body);
  });

test.each<[string, Record<string, string>, number]>([
  ['a page on this machine', { origin: 'http://localhost:8081' }, 200],
  ['a page on this machine, by its IP address', { origin: 'http://127.0.0.1:4000' }, 200],
  ['an app in an Android emulator', { host: '10.0.2.2:4000' }, 200],
  ['a page of another host', { origin: 'https://elsewhere.example' }, 403],
  ['a page without an origin', { origin: 'null' }, 403],
  ['a foreign host name that resolves to this machine', { host: 'elsewhere.example' }, 403],
  ['a foreign host name that begins with "localhost"', { origin: 'http://localhost.example' }, 403],
  [
    'a page at the address that emulators use for this machine',
    { origin: 'http://10.0.2.2:4000' },
    403,
  ],
  ['a host that mail programs would read differently', { host: 'localhost\\@elsewhere' }, 403],
  ['an origin that is not HTTP', { origin: 'other://localhost' }, 403],
])('%s: %o gives %i', async (_, headers, status) => {
  expect(await statusFor(headers)).toBe(status);
  expect(await statusFor(headers, '/dev/requests')).toBe(status);
});

test('after five wrong passwords even the correct one is rejected for a second', async () => {
  const backend = await startBackend({ ranch: 'empty' });
  const anyone = createApiClient(backend.apiUrl);
  await anyone.post('/account/register', SECOND_RANCH_SIGN_UP);
  const wrong = { ...DEMO_OWNER_LOGIN, password: 'wrong' };
  // Stops the test's clock. The server makes users wait after wrong passwords, and on a slow
  // computer this waiting time could otherwise end before the last sign-in attempt.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  for (let guess = 1; guess <= 5; guess++) {
    await anyone.post('/account/login', wrong);
    // A successful sign-in of another user doesn't reset the number of wrong passwords.
    const { email, password } = SECOND_RANCH_SIGN_UP;
    expect((await anyone.post('/account/login', { email, password })).success).toBe(true);
  }
  const { errors, success } = await anyone.post('/account/login', DEMO_OWNER_LOGIN);
  expect([success, errors]).toEqual([false, [expect.stringMatching(/Try again in 1 seconds?\./)]]);
  clock.mockRestore();
  await backend.close();
});

test('a long body is only read for signed-in users', async () => {
  const ids = (count: number) => ({
    ids: Array.from({ length: count }, (_, index) => 1_000_000 + index),
  });
  const anyone = createApiClient(backend.apiUrl);
  expect((await anyone.post('/finance/delete', ids(2000))).httpStatus).toBe(401);
  expect(backend.requests().at(-1)?.body).toBeUndefined();
  expect((await anyone.post('/account/login', ids(20_000))).httpStatus).toBe(413);
  const owner = await createSignedInClient(backend);
  expect((await owner.post('/finance/delete', ids(20_000))).success).toBe(true);
  expect((await owner.post('/finance/delete', ids(600_000))).httpStatus).toBe(413);
  // After the server has rejected a body that is too large, the next request on the same connection
  // must succeed.
  const withoutLength = { 'transfer-encoding': 'chunked' };
  expect(await statusFor(withoutLength, '/api/account/login', 'x'.repeat(400_000))).toBe(413);
  expect(await statusFor({})).toBe(200);
});
