import { type ApiClient, createApiClient, DEMO_OWNER, NEIGHBOR_SIGN_UP, signIn } from './client';
import { type Backend, startBackend } from './server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
beforeEach(() => backend.reset('empty'));

const isIn = async (visitor: ApiClient) => (await visitor.get('/common/ranches')).success;

const linkOf = (subject: string) =>
  new URL(backend.mails().findLast((mail) => mail.subject.includes(subject))?.link ?? '');
const tokenOf = (subject: string) => linkOf(subject).searchParams.get('token') ?? '';

const ANN = { fullName: 'Ann Lee', email: 'ann@example.com', role: 2, languageId: 1 };

test('a wrong password is refused without the HTTP status that would renew the token', async () => {
  const login = { ...DEMO_OWNER, password: 'wrong' };
  const answer = await createApiClient(backend.apiUrl).post('/account/login', login);
  expect(answer).toMatchObject({ httpStatus: 200, statusCode: 401, success: false });
  expect(answer.errors[0]).toMatch(/password is not correct/);
});

test('an expired token is renewed once its answer arrives, even if the first answer got lost', async () => {
  const anyone = createApiClient(backend.apiUrl);
  const { result } = await anyone.post('/account/login', DEMO_OWNER);
  const { token: accessToken, refreshToken } = result;
  backend.expireTokens();
  const expired = createApiClient(backend.apiUrl, accessToken);
  expect((await expired.get('/common/ranches')).httpStatus).toBe(401);

  await expired.post('/account/refresh', { accessToken, refreshToken });
  const second = await expired.post('/account/refresh', { accessToken, refreshToken });
  const renewed = createApiClient(backend.apiUrl, second.result.token);
  expect((await renewed.get('/common/ranches')).success).toBe(true);

  // Once the new pair has been renewed in its turn, the old one is worth nothing.
  backend.expireTokens();
  const { token, refreshToken: next } = second.result;
  expect(
    (await renewed.post('/account/refresh', { accessToken: token, refreshToken: next })).success,
  ).toBe(true);
  expect(await expired.post('/account/refresh', { accessToken, refreshToken })).toMatchObject({
    httpStatus: 200,
    success: false,
  });
});

test('tokens expire by themselves after the lifetime that was asked for', async () => {
  const shortLived = await startBackend({ ranch: 'empty', tokenLifetimeMs: 30 });
  const owner = await signIn(shortLived);
  await new Promise((resolve) => setTimeout(resolve, 40));
  expect((await owner.get('/common/ranches')).httpStatus).toBe(401);
  await shortLived.close();
});

test('a reset link changes the password once and ends all sessions', async () => {
  const owner = await signIn(backend);
  const anyone = createApiClient(backend.apiUrl);
  await anyone.post('/account/forget-password/apps-flyer-v2', { email: 'owner@example.com' });
  const fields = [...linkOf('Reset').searchParams.keys()];
  expect(fields.indexOf('redirectTo')).toBeGreaterThan(0);
  const link = createApiClient(backend.apiUrl, tokenOf('Reset'));
  expect((await link.post('/account/reset-password', { password: 'new' })).success).toBe(true);
  expect((await link.post('/account/reset-password', { password: 'again' })).httpStatus).toBe(401);
  expect((await owner.get('/common/ranches')).httpStatus).toBe(401);
  expect(
    (await anyone.post('/account/login', { email: 'owner@example.com', password: 'new' })).success,
  ).toBe(true);
});

test('a session ends with its sign-out, and with a new password all others do', async () => {
  const { result } = await createApiClient(backend.apiUrl).post('/account/login', DEMO_OWNER);
  const [leaving, staying, other] = [
    createApiClient(backend.apiUrl, result.token),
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

test('an invited worker signs up by the link, with the role and claims of a worker', async () => {
  const owner = await signIn(backend);
  const { result: invited } = await owner.post('/account/add/worker/apps-flyer-v2', ANN);
  expect(invited).toMatchObject({ isActive: false, roleId: 2 });
  expect(await owner.post('/account/add/worker/apps-flyer-v2', ANN)).toMatchObject({
    success: false,
    message: expect.stringContaining('already registered'),
  });

  const link = linkOf('invites you').searchParams;
  const signUp = {
    password: 'hay',
    fullName: link.get('FullName'),
    languageId: 1,
    token: link.get('token'),
    userId: Number(link.get('userId')),
  };
  const signedUp = await createApiClient(backend.apiUrl).post('/account/worker/confirm', signUp);
  const worker = createApiClient(backend.apiUrl, signedUp.result.token);
  expect((await worker.get('/common/pastures')).success).toBe(true);
  const forbidden = { httpStatus: 200, statusCode: 403, success: false };
  const preference = [{ fieldKey: 'WeightUnit', fieldValue: '2' }];
  expect(await worker.post('/account/ranch/preferences', preference)).toMatchObject(forbidden);
  const boss = {
    userId: 1,
    fullName: 'Eve',
    email: DEMO_OWNER.email,
    password: 'taken',
    status: true,
  };
  expect(await worker.post('/account/edit/user', boss)).toMatchObject(forbidden);
  const own = { userId: 1, fullName: 'Eve', languageId: 1, ranchName: 'Mine', password: 'taken' };
  expect((await worker.post('/account/edit/user', own)).success).toBe(false);
  expect(await isIn(await signIn(backend))).toBe(true);
  const report = '/report/cattle?ReportConfigId=1&PerPage=1&PageNo=1&SortBy=VisualId';
  expect(await worker.get(report)).toMatchObject(forbidden);

  await owner.post('/account/delete-user', { email: 'ann@example.com' });
  expect((await worker.get('/common/pastures')).httpStatus).toBe(401);
  const { users } = (await owner.get('/account/workers?PerPage=200')).result;
  expect(users).toContainEqual(expect.objectContaining({ id: invited.id, isDeleted: true }));
});

test('only the last invitation lets somebody in, and only once', async () => {
  const owner = await signIn(backend);
  const { result: ann } = await owner.post('/account/add/worker/apps-flyer-v2', ANN);
  const older = tokenOf('invites you');
  await owner.post('/account/worker/resend-invite', { userId: ann.id });
  const latest = tokenOf('invites you');
  const signUp = async (token: string) => {
    const body = { password: 'hay', fullName: 'Ann', languageId: 1, token, userId: ann.id };
    return (await createApiClient(backend.apiUrl).post('/account/worker/confirm', body)).success;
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
  const invitation = { ...ANN, email: 'wrong@example.com' };
  const { result: ann } = await owner.post('/account/add/worker/apps-flyer-v2', invitation);
  const anyone = createApiClient(backend.apiUrl);
  await anyone.post('/account/forget-password/apps-flyer-v2', { email: 'wrong@example.com' });
  const [invited, reset] = [tokenOf('invites you'), tokenOf('Reset')];
  const corrected = { userId: ann.id, fullName: ANN.fullName, email: ANN.email };
  await owner.post('/account/edit/user', { ...corrected, password: null, status: false });

  const signUp = { password: 'x', fullName: 'Eve', languageId: 1, token: invited, userId: ann.id };
  expect((await anyone.post('/account/worker/confirm', signUp)).success).toBe(false);
  const thief = createApiClient(backend.apiUrl, reset);
  expect((await thief.post('/account/reset-password', { password: 'x' })).success).toBe(false);
});

test('the link of the first mail opens a page that leads into the application', async () => {
  const { result } = await createApiClient(backend.apiUrl).post(
    '/account/register',
    NEIGHBOR_SIGN_UP,
  );
  const link = linkOf('Confirm');
  for (let opened = 0; opened < 2; opened++) {
    const page = await fetch(link);
    expect(page.headers.get('content-type')).toContain('text/html');
    expect(await page.text()).toMatch(/address is confirmed.*href="http:\/\/127\.0\.0\.1:\d+"/s);
  }
  const eve = createApiClient(backend.apiUrl, result.token);
  expect((await eve.get('/account/workers?PerPage=9')).result.users[0].isEmailVerified).toBe(true);

  link.searchParams.set('page', 'https://elsewhere.example/');
  link.searchParams.set('token', 'other');
  expect(await (await fetch(link)).text()).toMatch(/no longer valid.*href="\/"/s);
});

test('nobody sees or changes the records of another ranch', async () => {
  const owner = await signIn(backend);
  const { result: pasture } = await owner.post('/common/pastures/add', {
    name: 'North',
    description: '',
  });
  const signUp = await createApiClient(backend.apiUrl).post('/account/register', NEIGHBOR_SIGN_UP);
  const neighbor = createApiClient(backend.apiUrl, signUp.result.token);
  expect((await neighbor.get('/common/pastures')).result).toEqual([]);
  const change = { id: pasture.id, name: 'Mine', description: '' };
  expect((await neighbor.post('/common/pastures/update', change)).success).toBe(false);
  expect((await owner.get('/common/pastures')).result).toMatchObject([{ name: 'North' }]);
});
