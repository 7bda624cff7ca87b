import { client, DEMO_OWNER, signIn } from './client';
import { type Backend, startBackend } from './server';

let backend: Backend;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
beforeEach(() => backend.reset('empty'));

const linkOf = (subject: string) => {
  const mail = backend.mails().findLast((mail) => mail.subject.includes(subject));
  return new URL(mail?.link ?? '').searchParams;
};

test('a wrong password is refused without the HTTP status that would renew the token', async () => {
  const login = { ...DEMO_OWNER, password: 'wrong' };
  const answer = await client(backend.apiUrl).post('/account/login', login);
  expect(answer).toMatchObject({ httpStatus: 200, statusCode: 401, success: false });
  expect(answer.errors[0]).toMatch(/password is not correct/);
});

test('an expired token is renewed once its answer arrives, even if the first answer got lost', async () => {
  const anyone = client(backend.apiUrl);
  const { result } = await anyone.post('/account/login', DEMO_OWNER);
  const { token: accessToken, refreshToken } = result;
  backend.expireTokens();
  const expired = client(backend.apiUrl, accessToken);
  expect((await expired.get('/common/ranches')).httpStatus).toBe(401);

  await expired.post('/account/refresh', { accessToken, refreshToken });
  const second = await expired.post('/account/refresh', { accessToken, refreshToken });
  const renewed = client(backend.apiUrl, second.result.token);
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
  const anyone = client(backend.apiUrl);
  await anyone.post('/account/forget-password/apps-flyer-v2', { email: 'owner@example.com' });
  const fields = [...linkOf('Reset').keys()];
  expect(fields.indexOf('redirectTo')).toBeGreaterThan(0);
  const link = client(backend.apiUrl, linkOf('Reset').get('token') ?? '');
  expect((await link.post('/account/reset-password', { password: 'new' })).success).toBe(true);
  expect((await link.post('/account/reset-password', { password: 'again' })).httpStatus).toBe(401);
  expect((await owner.get('/common/ranches')).httpStatus).toBe(401);
  expect(
    (await anyone.post('/account/login', { email: 'owner@example.com', password: 'new' })).success,
  ).toBe(true);
});

test('an invited worker signs up by the link, with the role and claims of a worker', async () => {
  const owner = await signIn(backend);
  const invitation = { fullName: 'Ann Lee', email: 'ann@example.com', role: 2, languageId: 1 };
  const { result: invited } = await owner.post('/account/add/worker/apps-flyer-v2', invitation);
  expect(invited).toMatchObject({ isActive: false, roleId: 2 });
  expect(await owner.post('/account/add/worker/apps-flyer-v2', invitation)).toMatchObject({
    success: false,
    message: expect.stringContaining('already registered'),
  });

  const link = linkOf('invites you');
  const signUp = {
    password: 'hay',
    fullName: link.get('FullName'),
    languageId: 1,
    token: link.get('token'),
    userId: Number(link.get('userId')),
  };
  const signedUp = await client(backend.apiUrl).post('/account/worker/confirm', signUp);
  const worker = client(backend.apiUrl, signedUp.result.token);
  expect((await worker.get('/common/pastures')).success).toBe(true);
  const forbidden = { httpStatus: 200, statusCode: 403, success: false };
  const preference = [{ fieldKey: 'WeightUnit', fieldValue: '2' }];
  expect(await worker.post('/account/ranch/preferences', preference)).toMatchObject(forbidden);
  const report = '/report/cattle?ReportConfigId=1&PerPage=1&PageNo=1&SortBy=VisualId';
  expect(await worker.get(report)).toMatchObject(forbidden);

  await owner.post('/account/delete-user', { email: 'ann@example.com' });
  expect((await worker.get('/common/pastures')).httpStatus).toBe(401);
  const { users } = (await owner.get('/account/workers?PerPage=200')).result;
  expect(users.at(-1)).toMatchObject({ id: invited.id, isDeleted: true });
});

test('nobody sees or changes the records of another ranch', async () => {
  const owner = await signIn(backend);
  const { result: pasture } = await owner.post('/common/pastures/add', {
    name: 'North',
    description: '',
  });
  const signUp = await client(backend.apiUrl).post('/account/register', {
    fullName: 'Eve',
    ranch: 'Next Door',
    email: 'eve@example.com',
    password: 'x',
    languageId: 1,
    channelNote: '',
  });
  const neighbor = client(backend.apiUrl, signUp.result.token);
  expect((await neighbor.get('/common/pastures')).result).toEqual([]);
  const change = { id: pasture.id, name: 'Mine', description: '' };
  expect((await neighbor.post('/common/pastures/update', change)).success).toBe(false);
  expect((await owner.get('/common/pastures')).result).toMatchObject([{ name: 'North' }]);
});
