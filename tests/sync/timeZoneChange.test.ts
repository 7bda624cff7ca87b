import { createSeededRandom } from '../../backend/demo/seededRandom';
import { type Backend, startBackend } from '../../backend/server';
import { startSyncedPhone, sync } from '../helpers/phone';
import { setTimeZone } from '../helpers/timeZones';
import { addRandomActivity, getRecentDay } from './randomActivities';

// Uses the real module instead of its double, to test how the app reads the device's time zone.
jest.mock('@/platform/device', () => jest.requireActual('../../src/platform/device'));
jest.mock('../../src/platform/config', () => ({ config: { ANDROID_VERSION_NAME: '1.0.0' } }));

let backend: Backend;

beforeEach(async () => {
  setTimeZone('America/Denver');
  backend = await startBackend({ ranch: 'demo' });
});
afterEach(async () => {
  setTimeZone();
  await backend.close();
});

test('after a change of the time zone, activities get the date of the new time zone', async () => {
  const phone = await startSyncedPhone(backend);
  setTimeZone('Pacific/Auckland');
  const herd = await phone.AnimalManager.all();
  const calf = herd.find((animal) => animal.animalStatusId === 1 && !animal.castrationDate);
  if (!calf) throw new Error('There is no calf');
  await addRandomActivity(phone, createSeededRandom(1), 'done', [calf], 'castration', 6);
  await sync(phone);
  for (const device of [phone, await startSyncedPhone(backend)]) {
    const [syncedCalf] = (await device.AnimalManager.all()).filter(
      ({ sv_id }) => sv_id === calf.sv_id,
    );
    expect(new Date(syncedCalf?.castrationDate ?? 0).toDateString()).toBe(
      getRecentDay(6).toDateString(),
    );
  }
  expect(backend.requests().at(-1)?.headers['x-timezone']).toBe('Pacific/Auckland');
});
