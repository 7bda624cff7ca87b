import { createSeededRandom } from '../../backend/demo/seededRandom';
import { type Backend, startBackend } from '../../backend/server';
import { type Phone, signIn, startPhone, sync, waitForBackgroundWork } from '../helpers/phone';
import { withClockAhead } from '../helpers/runWithClockAhead';
import { addRandomActivity } from './randomActivities';

let backend: Backend;
let phone: Phone;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: { animals: 5, activities: 5 } });
  phone = await startPhone(backend.apiUrl);
  await signIn(phone);
});
afterEach(() => backend.close());

const status = () => phone.store.getState().sync;
const push = () => phone.pushWithoutPull(phone.store.dispatch, true);
const weigh = async () => {
  const animals = await phone.AnimalManager.all();
  await addRandomActivity(phone, createSeededRandom(1), 'weighed', animals, 'weightMeasurement');
};
const herd = async () => (await phone.AnimalManager.all()).length;

const rejection = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };
const FAILED = { syncSuccess: false, syncError: true, syncIcon: false, syncIconError: true };
const SUCCEEDED = { syncSuccess: true, syncError: false, syncIcon: true, syncIconError: false };

test('parallel syncs run once, show the loader while running and then report success', async () => {
  const running = [sync(phone, true), sync(phone, true)];
  while (!status().loading) await new Promise(setImmediate);
  expect(status()).toMatchObject({ syncSuccess: false, lastSyncTime: '' });
  await Promise.all(running);
  expect(status()).toMatchObject({ ...SUCCEEDED, loading: false });
  expect(Date.now() - new Date(status().lastSyncTime).getTime()).toBeLessThan(10_000);
  expect(await herd()).toBe(5);
  expect(phone.store.getState().enums.pastures.length).toBeGreaterThan(0);
  expect(backend.requests().filter(({ path }) => path === '/animals')).toHaveLength(1);
  backend.faults([{ path: '/common/offline-sync-check', delayMs: 300 }]);
  const checks = () => backend.requests().filter(({ path }) => /sync-check/.test(path)).length;
  const before = checks();
  const again = sync(phone);
  while (checks() === before) await new Promise(setImmediate);
  await weigh();
  await again;
  expect(await phone.findUnsentRecords()).toEqual([]);
});

test.each([
  ['a record was rejected', true, { path: '/activities/weight-measurement', body: rejection }],
  [
    'a record led to an error in the server',
    true,
    { path: '/activities/weight-measurement', status: 500 },
  ],
  ['a list could not be pulled', false, { path: '/common/pastures', drop: 'request' as const }],
])('if %s, the sync reports an error but stores everything else', async (_, setsTime, fault) => {
  await phone.pullAnimals();
  await weigh();
  backend.faults([fault]);
  await sync(phone, true);
  expect(status()).toMatchObject({ ...FAILED, loading: false });
  // A record may stay rejected for days. The sync time tells how old the pulled data is.
  expect(status().lastSyncTime !== '').toBe(setsTime);
  expect(phone.store.getState().worker.workers.length).toBeGreaterThan(0);
  backend.faults([]);
  await sync(phone, true);
  expect(status()).toMatchObject({ syncIcon: true, syncIconError: false });
});

test.each([
  ['rejected', { body: rejection }],
  ['lost', { drop: 'request' as const }],
])('if the request for changes is %s, the app shows its stored data', async (_, fault) => {
  await sync(phone, true);
  phone = await startPhone(backend.apiUrl, phone.hardware.current);
  backend.faults([{ path: '/common/offline-sync-check', ...fault }]);
  await sync(phone, true);
  expect(status()).toMatchObject(FAILED);
  expect(phone.store.getState().enums.pastures.length).toBeGreaterThan(0);
});

test('the first sync shows the lists before all animals are loaded', async () => {
  backend.faults([{ path: '/animals', delayMs: 1500, times: 1 }]);
  const running = sync(phone, true);
  const lists = () => {
    const { commonEnum, form, activity } = phone.store.getState();
    return [commonEnum.commonEnum.Breed, form.allForms, activity.activityType];
  };
  while (status().lastSyncTime === '' && !lists().every((list) => list?.length)) {
    await new Promise(setImmediate);
  }
  expect(status().loading).toBe(true);
  expect(await herd()).toBe(0);
  await running;
  expect(await herd()).toBe(5);
});

test('a sync sends an analytics event when it ends, even after an error, but not if it started offline', async () => {
  const ends = () => phone.sentEvents.events.filter(({ name }) => name === 'sync_completed');
  phone.hardware.setConnected(false);
  await sync(phone, true);
  phone.hardware.setConnected(true);
  backend.faults([{ path: '/common/pastures', drop: 'request' }]);
  await sync(phone, true);
  await waitForBackgroundWork();
  expect(status()).toMatchObject(FAILED);
  expect(ends()).toHaveLength(1);
});

test('offline, a sync sends no requests and reports an error', async () => {
  phone.hardware.setConnected(false);
  const before = backend.requests().length;
  await sync(phone, true);
  expect(await push()).toBe(false);
  expect(status()).toMatchObject({ ...FAILED, loading: false });
  expect(backend.requests()).toHaveLength(before);
});

test('a push returns whether all records were sent, and reports no result if there were none', async () => {
  expect(await push()).toBe(true);
  expect(status()).toMatchObject({ syncSuccess: false, syncError: false, lastSyncTime: '' });
  await phone.pullAnimals();
  await weigh();
  backend.faults([{ path: '/activities/*', body: rejection }]);
  expect(await push()).toBe(false);
  expect(status()).toMatchObject(FAILED);
  backend.faults([]);
  expect(await push()).toBe(true);
  // The ranch's records are still missing on this phone, so its lists must not look empty.
  expect(status()).toMatchObject({ ...SUCCEEDED, lastSyncTime: '' });
  expect(await phone.findUnsentRecords()).toEqual([]);
  await sync(phone);
  await weigh();
  const hour = 60 * 60 * 1000;
  await withClockAhead(hour, push);
  expect(new Date(status().lastSyncTime).getTime()).toBeGreaterThan(Date.now() + hour / 2);
});

test('a record that is saved during a push is sent by a second push', async () => {
  await phone.pullAnimals();
  await weigh();
  backend.faults([{ path: '/activities/*', delayMs: 100, times: 1 }]);
  const first = phone.pushUnsentRecords();
  while (
    !backend.requests().some(({ path, status }) => path.startsWith('/activities') && !status)
  ) {
    await new Promise(setImmediate);
  }
  await weigh();
  expect(await Promise.all([first, phone.pushUnsentRecords(), phone.pushUnsentRecords()])).toEqual([
    true,
    true,
    true,
  ]);
  expect(await phone.findUnsentRecords()).toEqual([]);
  const sent = backend.requests().filter(({ path }) => path.startsWith('/activities/'));
  expect(sent).toHaveLength(2);
});
