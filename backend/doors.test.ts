import { request } from 'node:http';
import { type Client, client, DEMO_OWNER, signIn } from './client';
import { type Backend, startBackend } from './server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
beforeEach(() => backend.reset('empty'));

const isIn = async (visitor: Client) => (await visitor.get('/common/ranches')).success;
const linkOf = (subject: string) =>
  new URL(backend.mails().findLast((mail) => mail.subject.includes(subject))?.link ?? '');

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

const EVE = {
  fullName: 'Eve',
  ranch: 'Next Door',
  email: 'eve@example.com',
  password: 'x',
  languageId: 1,
  channelNote: '',
};

test('who guesses passwords has to wait, also with the right one', async () => {
  const guessing = await startBackend({ ranch: 'empty' });
  const anyone = client(guessing.apiUrl);
  await anyone.post('/account/register', EVE);
  const wrong = { ...DEMO_OWNER, password: 'wrong' };
  for (let guess = 1; guess <= 5; guess++) {
    await anyone.post('/account/login', wrong);
    // Getting in somewhere else buys no further guesses.
    const { email, password } = EVE;
    expect((await anyone.post('/account/login', { email, password })).success).toBe(true);
  }
  const { errors, success } = await anyone.post('/account/login', DEMO_OWNER);
  expect([success, errors]).toEqual([false, [expect.stringMatching(/Try again in 1 seconds?\./)]]);
  await guessing.close();
});

test('a session ends with its sign-out, and with a new password all others do', async () => {
  const { result } = await client(backend.apiUrl).post('/account/login', DEMO_OWNER);
  const [leaving, staying, other] = [
    client(backend.apiUrl, result.token),
    await signIn(backend),
    await signIn(backend),
  ];
  /** Reports travel by push: a phone that was signed out from afar must not get them. */
  const reached = () => backend.push({ email: DEMO_OWNER.email, title: '', body: '', data: {} });
  for (const [at, phone] of [leaving, staying].entries()) {
    await phone.post('/account/add-device-detail', { deviceId: `phone ${at}`, platform: 'ios' });
  }
  expect(reached()).toBe(2);
  backend.expireTokens();
  await leaving.post('/account/logout', { deviceId: null });
  expect(reached()).toBe(1);
  const tokens = { accessToken: result.token, refreshToken: result.refreshToken };
  expect((await leaving.post('/account/refresh', tokens)).success).toBe(false);

  const [first, second] = [await signIn(backend), await signIn(backend)];
  await first.post('/account/changePassword', { password: 'new' });
  expect(await Promise.all([first, second, staying, other].map(isIn))).toEqual([
    true,
    false,
    false,
    false,
  ]);
  expect(reached()).toBe(0);
});

test('only the last invitation lets somebody in, and only once', async () => {
  const owner = await signIn(backend);
  const invitation = { fullName: 'Ann Lee', email: 'ann@example.com', role: 2, languageId: 1 };
  const { result: ann } = await owner.post('/account/add/worker/apps-flyer-v2', invitation);
  const older = linkOf('invites you').searchParams.get('token');
  await owner.post('/account/worker/resend-invite', { userId: ann.id });
  const latest = linkOf('invites you').searchParams.get('token');
  const signUp = async (token: string | null) => {
    const body = { password: 'hay', fullName: 'Ann', languageId: 1, token, userId: ann.id };
    return (await client(backend.apiUrl).post('/account/worker/confirm', body)).success;
  };
  expect([await signUp(older), await signUp(latest), await signUp(latest)]).toEqual([
    false,
    true,
    false,
  ]);
  const again = await owner.post('/account/worker/resend-invite', { userId: ann.id });
  expect(again.errors).toEqual(['Ann has signed up already.']);
});

test('what was mailed to an address lets nobody in once the address is corrected', async () => {
  const owner = await signIn(backend);
  const invitation = { fullName: 'Ann Lee', email: 'wrong@example.com', role: 2, languageId: 1 };
  const { result: ann } = await owner.post('/account/add/worker/apps-flyer-v2', invitation);
  const anyone = client(backend.apiUrl);
  await anyone.post('/account/forget-password/apps-flyer-v2', { email: 'wrong@example.com' });
  const [invited, reset] = ['invites you', 'Reset'].map((subject) =>
    linkOf(subject).searchParams.get('token'),
  );
  const corrected = { userId: ann.id, fullName: 'Ann Lee', email: 'ann@example.com' };
  await owner.post('/account/edit/user', { ...corrected, password: null, status: false });

  const signUp = { password: 'x', fullName: 'Eve', languageId: 1, token: invited, userId: ann.id };
  expect((await anyone.post('/account/worker/confirm', signUp)).success).toBe(false);
  const thief = client(backend.apiUrl, reset ?? '');
  expect((await thief.post('/account/reset-password', { password: 'x' })).success).toBe(false);
});

test('a long body is refused unread unless somebody is signed in, and never kept whole', async () => {
  const ids = (count: number) => ({
    ids: Array.from({ length: count }, (_, at) => 1_000_000 + at),
  });
  const anyone = client(backend.apiUrl);
  expect((await anyone.post('/finance/delete', ids(2000))).httpStatus).toBe(401);
  expect(backend.requests().at(-1)?.body).toBeUndefined();
  expect((await anyone.post('/account/login', ids(20_000))).httpStatus).toBe(413);
  const owner = await signIn(backend);
  expect((await owner.post('/finance/delete', ids(20_000))).success).toBe(true);
  expect(backend.requests().at(-1)?.body).toBe('160009 characters');
  expect((await owner.post('/finance/delete', ids(600_000))).httpStatus).toBe(413);
  // The next request comes over the same connection.
  const unmeasured = { 'transfer-encoding': 'chunked' };
  expect(await statusFor(unmeasured, '/api/account/login', 'x'.repeat(400_000))).toBe(413);
  expect(await statusFor({})).toBe(200);
});

test('the link of the first mail opens a page that leads into the application', async () => {
  const { result } = await client(backend.apiUrl).post('/account/register', EVE);
  const link = linkOf('Confirm');
  for (let opened = 0; opened < 2; opened++) {
    const page = await fetch(link);
    expect(page.headers.get('content-type')).toContain('text/html');
    expect(await page.text()).toMatch(/address is confirmed.*href="http:\/\/127\.0\.0\.1:\d+"/s);
  }
  const eve = client(backend.apiUrl, result.token);
  expect((await eve.get('/account/workers?PerPage=9')).result.users[0].isEmailVerified).toBe(true);

  link.searchParams.set('page', 'https://elsewhere.example/');
  link.searchParams.set('token', 'other');
  expect(await (await fetch(link)).text()).toMatch(/no longer valid.*href="\/"/s);
});
