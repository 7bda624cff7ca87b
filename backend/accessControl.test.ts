import { request } from 'node:http';
import { createApiClient, DEMO_OWNER, NEIGHBOR_SIGN_UP, signIn } from './client';
import { type Backend, startBackend } from './server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());

/** A browser says where a page comes from, and by which name it has called us. */
const statusFor = (
  headers: Record<string, string>,
  path = '/api/common/language',
  body?: string,
): Promise<number | undefined> =>
  new Promise((resolve, reject) => {
    request(backend.url + path, { headers, method: body ? 'POST' : 'GET' }, (answer) =>
      answer.resume().on('end', () => resolve(answer.statusCode)),
    )
      .on('error', reject)
      .end(body);
  });

test.each<[string, Record<string, string>, number]>([
  ['our page', { origin: 'http://localhost:8081' }, 200],
  ['our page by number', { origin: 'http://127.0.0.1:4000' }, 200],
  ["an emulator's application", { host: '10.0.2.2:4000' }, 200],
  ['a foreign page', { origin: 'https://elsewhere.example' }, 403],
  ['a page without an address', { origin: 'null' }, 403],
  ['a page that has given us its own name', { host: 'elsewhere.example' }, 403],
  ['a page of a name that begins like ours', { origin: 'http://localhost.example' }, 403],
  ['a page where only emulators look for us', { origin: 'http://10.0.2.2:4000' }, 403],
  ['a name that mail programs would not read as ours', { host: 'localhost\\@elsewhere' }, 403],
  ['an application of our name that is no page', { origin: 'other://localhost' }, 403],
])('%s: %o gives %i', async (_, headers, status) => {
  expect(await statusFor(headers)).toBe(status);
  expect(await statusFor(headers, '/dev/requests')).toBe(status);
});

test('who guesses passwords has to wait, also with the right one', async () => {
  const guessing = await startBackend({ ranch: 'empty' });
  const anyone = createApiClient(guessing.apiUrl);
  await anyone.post('/account/register', NEIGHBOR_SIGN_UP);
  const wrong = { ...DEMO_OWNER, password: 'wrong' };
  // On a busy machine the wait would be over before anybody asks again.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  for (let guess = 1; guess <= 5; guess++) {
    await anyone.post('/account/login', wrong);
    // Getting in somewhere else buys no further guesses.
    const { email, password } = NEIGHBOR_SIGN_UP;
    expect((await anyone.post('/account/login', { email, password })).success).toBe(true);
  }
  const { errors, success } = await anyone.post('/account/login', DEMO_OWNER);
  expect([success, errors]).toEqual([false, [expect.stringMatching(/Try again in 1 seconds?\./)]]);
  clock.mockRestore();
  await guessing.close();
});

test('a long body is refused unread unless somebody is signed in', async () => {
  const ids = (count: number) => ({
    ids: Array.from({ length: count }, (_, at) => 1_000_000 + at),
  });
  const anyone = createApiClient(backend.apiUrl);
  expect((await anyone.post('/finance/delete', ids(2000))).httpStatus).toBe(401);
  expect(backend.requests().at(-1)?.body).toBeUndefined();
  expect((await anyone.post('/account/login', ids(20_000))).httpStatus).toBe(413);
  const owner = await signIn(backend);
  expect((await owner.post('/finance/delete', ids(20_000))).success).toBe(true);
  expect((await owner.post('/finance/delete', ids(600_000))).httpStatus).toBe(413);
  // The next request comes over the same connection.
  const unmeasured = { 'transfer-encoding': 'chunked' };
  expect(await statusFor(unmeasured, '/api/account/login', 'x'.repeat(400_000))).toBe(413);
  expect(await statusFor({})).toBe(200);
});
