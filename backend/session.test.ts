import {
  type ApiClient,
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
beforeEach(() => backend.reset('empty'));

const isSignedIn = async (client: ApiClient) => (await client.get('/common/ranches')).success;

const mailedLink = (subject: string) =>
  new URL(backend.mails().findLast((mail) => mail.subject.includes(subject))?.link ?? '');
const mailedToken = (subject: string) => mailedLink(subject).searchParams.get('token') ?? '';

const ANN = { fullName: 'Ann Lee', email: 'ann@example.com', role: 2, languageId: 1 };

test('a wrong password has HTTP status 200, as the app renews its token after a 401', async () => {
  const login = { ...DEMO_OWNER_LOGIN, password: 'wrong' };
  const response = await createApiClient(backend.apiUrl).post('/account/login', login);
  expect(response).toMatchObject({ httpStatus: 200, statusCode: 401, success: false });
  expect(response.errors[0]).toMatch(/password is not correct/);
});

test('an expired token can be renewed again if the first response was lost', async () => {
  const anyone = createApiClient(backend.apiUrl);
  const { result } = await anyone.post('/account/login', DEMO_OWNER_LOGIN);
  const { token: accessToken, refreshToken } = result;
  backend.expireTokens();
  const expired = createApiClient(backend.apiUrl, accessToken);
  expect((await expired.get('/common/ranches')).httpStatus).toBe(401);

  await expired.post('/account/refresh', { accessToken, refreshToken });
  const second = await expired.post('/account/refresh', { accessToken, refreshToken });
  const renewed = createApiClient(backend.apiUrl, second.result.token);
  expect((await renewed.get('/common/ranches')).success).toBe(true);

  // When the app renews its pair of tokens, the old pair stays valid. It becomes invalid only when
  // the app renews the new pair.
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

test('access tokens expire after `tokenLifetimeMs`', async () => {
  const shortLived = await startBackend({ ranch: 'empty', tokenLifetimeMs: 30 });
  const owner = await createSignedInClient(shortLived);
  await new Promise((resolve) => setTimeout(resolve, 40));
  expect((await owner.get('/common/ranches')).httpStatus).toBe(401);
  await shortLived.close();
});

test('a reset link changes the password once and ends all sessions', async () => {
  const owner = await createSignedInClient(backend);
  const anyone = createApiClient(backend.apiUrl);
  await anyone.post('/account/forget-password/apps-flyer-v2', { email: 'owner@example.com' });
  const fields = [...mailedLink('Reset').searchParams.keys()];
  expect(fields.indexOf('redirectTo')).toBeGreaterThan(0);
  const link = createApiClient(backend.apiUrl, mailedToken('Reset'));
  expect((await link.post('/account/reset-password', { password: 'new' })).success).toBe(true);
  expect((await link.post('/account/reset-password', { password: 'again' })).httpStatus).toBe(401);
  expect((await owner.get('/common/ranches')).httpStatus).toBe(401);
  expect(
    (await anyone.post('/account/login', { email: 'owner@example.com', password: 'new' })).success,
  ).toBe(true);
});

test('a sign-out ends the session, a new password ends all other sessions', async () => {
  const { result } = await createApiClient(backend.apiUrl).post('/account/login', DEMO_OWNER_LOGIN);
  const [signingOut, staying, other] = [
    createApiClient(backend.apiUrl, result.token),
    await createSignedInClient(backend),
    await createSignedInClient(backend),
  ];
  // Push notifications contain links to reports, so the server must not send them to a phone whose
  // user has signed out.
  const reachedDevices = () =>
    backend.push({ email: DEMO_OWNER_LOGIN.email, title: '', body: '', data: {} });
  for (const [index, phone] of [signingOut, staying].entries()) {
    await phone.post('/account/add-device-detail', { deviceId: `phone ${index}`, platform: 'ios' });
  }
  expect(reachedDevices()).toBe(2);
  backend.expireTokens();
  await signingOut.post('/account/logout', { deviceId: null });
  expect(reachedDevices()).toBe(1);
  const tokens = { accessToken: result.token, refreshToken: result.refreshToken };
  expect((await signingOut.post('/account/refresh', tokens)).success).toBe(false);

  const [first, second] = [
    await createSignedInClient(backend),
    await createSignedInClient(backend),
  ];
  await first.post('/account/changePassword', { password: 'new' });
  expect(await Promise.all([first, second, staying, other].map(isSignedIn))).toEqual([
    true,
    false,
    false,
    false,
  ]);
  expect(reachedDevices()).toBe(0);
});

test('an invited worker signs up by the link and has only the rights of a worker', async () => {
  const owner = await createSignedInClient(backend);
  const { result: invited } = await owner.post('/account/add/worker/apps-flyer-v2', ANN);
  expect(invited).toMatchObject({ isActive: false, roleId: 2 });
  expect(await owner.post('/account/add/worker/apps-flyer-v2', ANN)).toMatchObject({
    success: false,
    message: expect.stringContaining('already registered'),
  });

  const link = mailedLink('invites you').searchParams;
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
  const ownerChanges = {
    userId: 1,
    fullName: 'Eve',
    email: DEMO_OWNER_LOGIN.email,
    password: 'taken',
    status: true,
  };
  expect(await worker.post('/account/edit/user', ownerChanges)).toMatchObject(forbidden);
  const ownerProfile = {
    userId: 1,
    fullName: 'Eve',
    languageId: 1,
    ranchName: 'Mine',
    password: 'taken',
  };
  expect((await worker.post('/account/edit/user', ownerProfile)).success).toBe(false);
  expect(await isSignedIn(await createSignedInClient(backend))).toBe(true);
  const report = '/report/cattle?ReportConfigId=1&PerPage=1&PageNo=1&SortBy=VisualId';
  expect(await worker.get(report)).toMatchObject(forbidden);

  await owner.post('/account/delete-user', { email: 'ann@example.com' });
  expect((await worker.get('/common/pastures')).httpStatus).toBe(401);
  const { users } = (await owner.get('/account/workers?PerPage=200')).result;
  expect(users).toContainEqual(expect.objectContaining({ id: invited.id, isDeleted: true }));
});

test('an invited worker who signs in with Google has signed up, too', async () => {
  const owner = await createSignedInClient(backend);
  await owner.post('/account/add/worker/apps-flyer-v2', ANN);
  const google = { authToken: ANN.email, languageId: 1, provider: 'google' };
  await createApiClient(backend.apiUrl).post('/account/social-login', google);
  const { users } = (await owner.get('/account/workers?PerPage=200')).result;
  expect(users).toContainEqual(expect.objectContaining({ email: ANN.email, isActive: true }));
});

test('only the latest invitation is valid, and only once', async () => {
  const owner = await createSignedInClient(backend);
  const { result: ann } = await owner.post('/account/add/worker/apps-flyer-v2', ANN);
  const older = mailedToken('invites you');
  await owner.post('/account/worker/resend-invite', { userId: ann.id });
  const latest = mailedToken('invites you');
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

test('links that were mailed to an old email address are invalid after it was corrected', async () => {
  const owner = await createSignedInClient(backend);
  const invitation = { ...ANN, email: 'wrong@example.com' };
  const { result: ann } = await owner.post('/account/add/worker/apps-flyer-v2', invitation);
  const anyone = createApiClient(backend.apiUrl);
  await anyone.post('/account/forget-password/apps-flyer-v2', { email: 'wrong@example.com' });
  const [invited, reset] = [mailedToken('invites you'), mailedToken('Reset')];
  const corrected = { userId: ann.id, fullName: ANN.fullName, email: ANN.email };
  await owner.post('/account/edit/user', { ...corrected, password: null, status: false });

  const signUp = { password: 'x', fullName: 'Eve', languageId: 1, token: invited, userId: ann.id };
  expect((await anyone.post('/account/worker/confirm', signUp)).success).toBe(false);
  const thief = createApiClient(backend.apiUrl, reset);
  expect((await thief.post('/account/reset-password', { password: 'x' })).success).toBe(false);
});

test('the link for the email confirmation opens a page with a link to the app', async () => {
  const { result } = await createApiClient(backend.apiUrl).post(
    '/account/register',
    SECOND_RANCH_SIGN_UP,
  );
  const link = mailedLink('Confirm');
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

test('users cannot read or change the records of another ranch', async () => {
  const owner = await createSignedInClient(backend);
  const { result: pasture } = await owner.post('/common/pastures/add', {
    name: 'North',
    description: '',
  });
  const signUp = await createApiClient(backend.apiUrl).post(
    '/account/register',
    SECOND_RANCH_SIGN_UP,
  );
  const neighbor = createApiClient(backend.apiUrl, signUp.result.token);
  expect((await neighbor.get('/common/pastures')).result).toEqual([]);
  const change = { id: pasture.id, name: 'Mine', description: '' };
  expect((await neighbor.post('/common/pastures/update', change)).success).toBe(false);
  expect((await owner.get('/common/pastures')).result).toMatchObject([{ name: 'North' }]);
});
