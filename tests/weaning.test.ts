import { type Backend, startBackend } from '../backend/server';
import { type Phone, startSyncedPhone, sync } from './helpers/phone';

const WEANING = '/activities/weaning';

let backend: Backend;
let phone: Phone;

beforeEach(async () => {
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
});
afterEach(() => backend.close());

const weaningRequests = () => backend.requests().filter(({ path }) => path.endsWith(WEANING));

async function weanTwoCalves() {
  const calves = (await phone.AnimalManager.all()).slice(0, 2);
  await phone.weaning.add({
    userId: 1,
    activityType: 'Weaning',
    activityDate: '2026-03-05T10:00:00.000Z',
    activityCreatedOn: '2026-03-05T10:05:00.000Z',
    notes: 'cool morning',
    animals: calves.map((calf, index) => ({
      id: calf.sv_id,
      animalLocalId: calf.id,
      visualId: calf.visualId,
      date: '2026-03-05T10:00:00.000Z',
      weight: String(520 + index),
    })),
  });
  return calves;
}

test('a weaning recorded offline is sent later in one request and gets server ids', async () => {
  phone.hardware.setConnected(false);
  const calves = await weanTwoCalves();
  expect(await phone.AnimalManager.byLocalId(calves[0]?.id ?? '')).toMatchObject({
    weight: 520,
    weaningWeight: 520,
  });
  await sync(phone);
  expect(weaningRequests()).toEqual([]);
  expect(await phone.findUnsentRecords()).toHaveLength(2);

  phone.hardware.setConnected(true);
  await sync(phone);
  expect(weaningRequests()).toHaveLength(1);
  expect(weaningRequests()[0]?.body).toMatchObject({
    notes: 'cool morning',
    animals: [{ weight: '520' }, { weight: '521' }],
  });
  const rows = await phone.weaning.manager.where();
  expect(rows.filter((row) => row.notes === 'cool morning').map((row) => row.sv_id > 0)).toEqual([
    true,
    true,
  ]);

  await sync(phone);
  expect(weaningRequests()).toHaveLength(1);
});

test.each([
  ['whose response was lost twice', { path: WEANING, times: 2, drop: 'answer' as const }],
  [
    'that was rejected twice',
    {
      path: WEANING,
      times: 2,
      body: { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null },
    },
  ],
])('a push %s is retried, and the weaning is stored only once', async (_, fault) => {
  await weanTwoCalves();
  backend.faults([fault]);
  await sync(phone);
  expect(phone.store.getState().sync.syncIconError).toBe(true);
  await sync(phone);
  const rows = (await phone.weaning.manager.where()).filter((row) => row.notes === 'cool morning');
  expect(rows.map((row) => row.sv_id > 0)).toEqual([true, true]);
  expect(
    new Set(
      weaningRequests().map(({ body }) => (body as { frontendBatchId: string }).frontendBatchId),
    ).size,
  ).toBe(1);

  const second = await startSyncedPhone(backend);
  const there = (await second.weaning.manager.where()).filter(
    (row) => row.notes === 'cool morning',
  );
  const bySvId = (some: typeof rows) =>
    some.map((row) => [row.sv_id, row.weight, row.movementDate]).sort();
  expect(bySvId(there)).toEqual(bySvId(rows));
});

test('weanings of 500 animals that are saved during a push all reach the server', async () => {
  backend.reset({ animals: 500, activities: 0 });
  phone = await startSyncedPhone(backend);
  const herd = await phone.AnimalManager.all();
  const date = '2026-03-05T10:00:00.000Z';
  const wean = () =>
    phone.weaning.add({
      userId: 1,
      activityType: 'Weaning',
      activityDate: date,
      activityCreatedOn: date,
      notes: '',
      animals: herd.map(({ id, sv_id, visualId }) => ({
        id: sv_id,
        animalLocalId: id,
        visualId,
        date,
        weight: '520',
      })),
    });
  let saved = false;
  const saving = Promise.all([1, 2, 3, 4, 5].map(wean)).finally(() => {
    saved = true;
  });
  while (!saved) await phone.weaning.push();
  await saving;
  await sync(phone);
  const sentAnimals = weaningRequests().flatMap(
    ({ body }) => (body as { animals: object[] }).animals,
  );
  expect([sentAnimals.length, (await phone.weaning.unsent()).length]).toEqual([5 * 500, 0]);
});
