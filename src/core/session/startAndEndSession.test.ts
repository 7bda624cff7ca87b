import { setTimeout } from 'node:timers/promises';
import { createSignedInClient } from '../../../backend/apiClientForTests';
import { type Backend, startBackend } from '../../../backend/server';
import { owner, type Phone, signIn, startPhone, sync } from '../../../tests/helpers/phone';

const worker = { ...owner, email: 'maria@example.com' };

let backend: Backend;
let phone: Phone;

beforeEach(async () => {
  backend = await startBackend({ ranch: 'demo' });
  phone = await startPhone(backend.apiUrl);
});
afterEach(() => backend.close());

const user = () => phone.store.getState().user;
const secrets = () => phone.hardware.current.secrets;

/** Signs in, records a weaning and ends the session before the weaning is sent. */
async function loseSession(credentials = owner) {
  await signIn(phone, credentials);
  await sync(phone);
  const [calf] = await phone.AnimalManager.all();
  const date = '2026-03-05T10:00:00.000Z';
  await phone.weaning.add({
    userId: 1,
    activityType: 'Weaning',
    activityDate: date,
    activityCreatedOn: date,
    notes: '',
    animals: [
      {
        id: calf?.sv_id ?? 0,
        animalLocalId: calf?.id ?? '',
        visualId: calf?.visualId ?? '',
        date,
        weight: '520',
      },
    ],
  });
  await phone.store.dispatch(phone.signOutKeepingRecords());
}

test('unsent records are kept for their user and deleted when another user signs in', async () => {
  await loseSession();
  const ownersClaims = user().claims;
  await expect(phone.store.dispatch(phone.login(worker, async () => false))).rejects.toThrow();
  expect([user().token, secrets().size]).toEqual([undefined, 0]);

  await signIn(phone);
  expect(await phone.findUnsentRecords()).toHaveLength(1);

  await phone.store.dispatch(phone.signOutKeepingRecords());
  await phone.store.dispatch(phone.login(worker, async () => true));
  expect(user().userInfo?.email).toBe(worker.email);
  expect(user().claims).not.toEqual(ownersClaims);
  expect(await phone.AnimalManager.all()).toEqual([]);
  expect(await phone.findUnsentRecords()).toEqual([]);
});

const expectRecordsInSpanish = async () => {
  const animals = await phone.AnimalManager.all();
  const animalTypes = new Set(animals.map(({ animalType }) => animalType));
  expect(animalTypes).toContain('Vaca');
  expect(animalTypes).not.toContain('Cow');
};

test('records that a phone has kept are pulled again after the user has changed the language elsewhere', async () => {
  await loseSession();
  const office = await createSignedInClient(backend);
  const profile = { userId: 1, fullName: 'Sam Miller', ranchName: 'Green Valley', languageId: 2 };
  await office.post('/account/edit/user', profile);
  await signIn(phone);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);
  await expectRecordsInSpanish();
});

test('records are pulled again if the app was closed before a change of the language signed the user out', async () => {
  await signIn(phone);
  await sync(phone);
  await phone.store.dispatch(phone.updateProfile({ userId: 1, languageId: 2 }));
  const spanish = { id: 2, name: 'Español', locale: 'es' };
  phone.store.dispatch({ type: 'SELECT_LANGUAGE_SUCCESS', payload: spanish });
  await sync(phone);
  await expectRecordsInSpanish();
});

test('a previous user without a name is identified by the email address', async () => {
  const user = { id: 7, fullName: '', email: 'ann@example.com', roleId: 1 };
  await phone.store.dispatch(phone.setLoginData({ token: 'T', user }));
  await phone.store.dispatch(phone.signOutKeepingRecords());
  const confirmDiscard = jest.fn(async () => false);
  await expect(phone.store.dispatch(phone.login(worker, confirmDiscard))).rejects.toThrow();
  expect(confirmDiscard).toHaveBeenCalledWith('ann@example.com');
});

/** Removes the worker from the ranch, invites the worker again and returns the new invitation. */
async function inviteAgain() {
  const office = await createSignedInClient(backend);
  await office.post('/account/delete-user', { email: worker.email });
  const invited = { fullName: 'Maria', email: worker.email, role: 2, languageId: 1 };
  const { result } = await office.post('/account/add/worker/apps-flyer-v2', invited);
  const token = new URL(backend.mails().at(-1)?.link ?? '').searchParams.get('token') ?? '';
  return { token, userId: result.id, password: 'x', fullName: 'Maria', languageId: 1 };
}

test('a worker who was removed from the ranch and invited again keeps unsent records', async () => {
  await loseSession(worker);
  await phone.store.dispatch(phone.workerSignup(await inviteAgain(), worker.email));
  expect(await phone.findUnsentRecords()).toHaveLength(1);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);
});

test('unsent records are not sent to another ranch that has invited the same worker', async () => {
  await loseSession(worker);
  const user = { id: 99, fullName: 'Maria', email: worker.email, roleId: 2 };
  const signIn = phone.setLoginData({ token: 'T', user, ranch: { id: 99, name: 'Green Hill' } });
  await expect(phone.store.dispatch(signIn)).rejects.toThrow();
});

test('a worker can repeat a sign-up whose response was lost', async () => {
  const signUp = phone.workerSignup(await inviteAgain(), worker.email);
  backend.faults([
    { path: '/account/worker/confirm', times: 1, drop: 'answer' },
    { path: '/account/login', times: 1, drop: 'request' },
  ]);
  await expect(phone.store.dispatch(signUp)).rejects.toThrow('No Internet');
  await expect(phone.store.dispatch(signUp)).rejects.toThrow('No Internet');
  await phone.store.dispatch(signUp);
  expect(user().userInfo?.email).toBe(worker.email);
});

test('a sign-in during a sign-out is not ended by it', async () => {
  const remove = secrets().delete.bind(secrets());
  const delay = setTimeout(300);
  secrets().delete = ((key: string) => delay.then(() => remove(key))) as never;
  const signingOut = phone.store.dispatch(phone.signOutKeepingRecords());
  await signIn(phone);
  await signingOut;
  expect(user().token).toBeTruthy();
  expect([...secrets().values()].join()).toContain(user().token);
});

test('a sign-out deletes the records even if the tokens cannot be deleted', async () => {
  await signIn(phone);
  const remove = secrets().delete;
  secrets().delete = () => {
    throw new Error('The key chain is locked');
  };
  await phone.store.dispatch(phone.logout());
  await phone.waitForSignOut();
  secrets().delete = remove;
  const next = await startPhone(backend.apiUrl, phone.hardware.current);
  expect(next.store.getState().user.token).toBeUndefined();
  expect(secrets().size).toBe(0);
});

test('a sign-in on a full phone tells the user to check the free space', async () => {
  secrets().set = () => {
    throw new Error('Could not write a value to SecureStore');
  };
  await expect(signIn(phone)).rejects.toThrow(/Check its free space/);
  expect(user().token).toBeUndefined();
});

test('a sign-in does not wait long for the response to a sign-out', async () => {
  await signIn(phone);
  backend.faults([{ path: '/account/logout', delayMs: 10_000 }]);
  await phone.store.dispatch(phone.logout());
  await signIn(phone);
  expect(user().token).toBeTruthy();
  expect(backend.requests().find(({ path }) => path === '/account/logout')?.status).toBe(0);
});

test('after an offline sign-out the tokens are kept until the server has ended push notifications', async () => {
  const devices = () => backend.push({ email: owner.email, title: 'Calving', body: '', data: {} });
  await signIn(phone);
  while (devices() === 0) await setTimeout(1);
  phone.hardware.setConnected(false);
  await phone.store.dispatch(phone.logout());
  await phone.waitForSignOut();
  expect([user().token, secrets().size, devices()]).toEqual([undefined, 1, 1]);

  phone.hardware.setConnected(true);
  backend.faults([{ path: '/account/logout', times: 1, status: 401, body: '' }]);
  const next = await startPhone(backend.apiUrl, phone.hardware.current);
  expect(next.store.getState().user.token).toBeUndefined();
  expect([secrets().size, devices()]).toEqual([0, 0]);
});

const rejection = (body: object) => ({ statusCode: 400, success: false, result: null, ...body });

test.each([
  ['wrong password', { password: 'wrong' }, [], /password is not correct/],
  ['offline', { connected: false }, [], /No Internet/],
  ['rejected', {}, [{ body: rejection({ errors: ['One', 'Two'], message: '' }) }], /One\nTwo/],
  ['unauthorised', {}, [{ status: 401, body: rejection({ errors: ['Locked'] }) }], /Locked/],
  ['connection lost', {}, [{ drop: 'answer' as const }], /No Internet/],
])(
  'a failed sign-in (%s) reports the reason and stores nothing',
  async (_, changes, faults, message) => {
    backend.faults(faults.map((fault) => ({ path: '/account/login', ...fault })));
    phone.hardware.setConnected(!('connected' in changes));
    await expect(phone.store.dispatch(phone.login({ ...owner, ...changes }))).rejects.toThrow(
      message,
    );
    expect([user().token, secrets().size]).toEqual([undefined, 0]);
    expect(phone.hardware.current.alerts).toEqual([]);
  },
);

test('if the user’s record cannot be requested, the permissions stay the same', async () => {
  await signIn(phone);
  const { claims } = user();
  backend.faults([{ path: '/account/user', body: rejection({ errors: ['Not now'] }) }]);
  await expect(phone.store.dispatch(phone.getUpdateUser())).rejects.toThrow('Not now');
  expect(user().claims).toEqual(claims);
  expect(claims).not.toEqual([]);
});

test('new users are signed in, in their own language, and their device is registered for push notifications', async () => {
  const account = {
    fullName: 'Ann Lee',
    ranch: 'Green Hill',
    email: 'ann@example.com',
    password: 'green-hill-1',
  };
  await phone.store.dispatch(phone.signup({ ...account, languageId: 2, channelNote: '' }));
  expect(user()).toMatchObject({
    userInfo: { fullName: 'Ann Lee' },
    ranch: { name: 'Green Hill' },
    language: { locale: 'es' },
    firstLoginRequest: true,
  });
  const sentRequests = () =>
    backend.requests().map(({ path, headers }) => [path, headers['accept-language']].join());
  const expected = ['/account/add-device-detail,es', '/translation/mobile,es'];
  while (!expected.every((one) => sentRequests().includes(one))) await setTimeout(20);
});
