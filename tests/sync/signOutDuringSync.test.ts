import { setTimeout } from 'node:timers/promises';
import { SECOND_RANCH_SIGN_UP } from '../../backend/apiClientForTests';
import { createSeededRandom } from '../../backend/demo/seededRandom';
import { type Backend, startBackend } from '../../backend/server';
import { type Phone, signIn, startPhone, startSyncedPhone, sync } from '../helpers/phone';
import { readRecordNames } from './expectConsistent';
import { randomActions } from './randomActions';

let backend: Backend;
let phone: Phone;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: { animals: 5, activities: 5 } });
  phone = await startPhone(backend.apiUrl);
  await signIn(phone);
});
afterEach(async () => {
  while (isRequestRunning()) await setTimeout(1);
  await backend.close();
});

/**
 * Returns whether the app is still waiting for the response to a request. If `path` is given, only
 * requests to this path count.
 */
const isRequestRunning = (path?: string) =>
  backend.requests().some((request) => !request.status && (path ?? request.path) === request.path);

test.each([
  ['sends records', '/finance/add-edit'],
  ['pulls animals', '/animals'],
  ['pulls activities', '/activities'],
])('a sign-out while a sync %s leaves no data for the next user', async (_, path) => {
  await sync(phone);
  // Some actions send their records, which must stay unsent here.
  const phoneWithoutPush = { ...phone, pushUnsentRecords: async () => false };
  for (const action of randomActions)
    await action(phoneWithoutPush, createSeededRandom(1), 'unsent', []);
  backend.faults([{ path, delayMs: 300 }]);
  const running = sync(phone, true);
  while (!isRequestRunning(path)) await setTimeout(1);
  await phone.store.dispatch(phone.logout());
  await phone.store.dispatch(phone.signup(SECOND_RANCH_SIGN_UP));
  await running;
  expect(await phone.AnimalManager.all()).toEqual([]);
  expect(await phone.database.records('SELECT * FROM metaData')).toEqual([]);
  expect(phone.store.getState().sync).toMatchObject({ syncSuccess: false, syncError: false });

  backend.faults([]);
  await sync(phone, true);
  expect(phone.store.getState().sync.syncSuccess).toBe(true);
  const { activity, animal, finance } = await readRecordNames(
    await startSyncedPhone(backend, SECOND_RANCH_SIGN_UP),
  );
  expect([activity, animal, finance]).toEqual([[], [], []]);
});

test('saving a record during a sign-out cancels the sign-out', async () => {
  const signOut = phone.store.dispatch(phone.signOut(phone.clearPhoneIfAllSent));
  const saved = phone.store.dispatch(phone.addNewCommonEnum('Breed', 'Criollo'));
  await expect(signOut).rejects.toThrow('still signed in');
  await saved;
  expect(await phone.findUnsentRecords()).toHaveLength(1);
  expect(phone.store.getState().user.token).toBeTruthy();
});
