import { type Backend, startBackend } from '../../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../../tests/helpers/phone';
import type { AnimalFormValues } from '../../animals/convertAnimalFormToRequest';

const DONE = '2026-03-05T10:00:00.000Z';

let backend: Backend;
let phone: Phone;

beforeAll(async () => {
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
});
afterAll(() => backend.close());

const findByEarTag = async (tag: string, on = phone) =>
  (await on.AnimalManager.all()).find(({ visualId }) => visualId === tag);

const calf = (VISUAL_ID: string, own: AnimalFormValues = {}): AnimalFormValues => ({
  VISUAL_ID,
  TYPE: 3,
  SEX: 2,
  STATUS: 1,
  BREED: 1,
  PASTURE: 1,
  ...own,
});

async function calve(tag: string, ...calves: AnimalFormValues[]) {
  const cow = await findByEarTag(tag);
  return phone.syncedActivityKindsByName.calving.add({
    userId: 1,
    activityType: 'Calving',
    activityDate: DONE,
    activityCreatedOn: DONE,
    calvingDate: DONE,
    notes: '',
    animals: [{ id: cow?.sv_id ?? 0, animalLocalId: cow?.id ?? '', visualId: tag }],
    calves: calves.map(phone.assignLocalIdToCalf),
  });
}

test('a calving that fails to be stored is rolled back and can be saved again', async () => {
  const calvings = () => phone.syncedActivityKindsByName.calving.manager.all();
  const before = [await phone.AnimalManager.all(), await calvings()];
  const failingInsert = jest
    .spyOn(phone.AnimalManager, 'insert')
    .mockRejectedValueOnce(new Error('The disk is full'));
  await expect(calve('D001', calf('T1'), calf('T2'))).rejects.toThrow('The disk is full');
  failingInsert.mockRestore();
  expect([await phone.AnimalManager.all(), await calvings()]).toEqual(before);

  await calve('D001', calf('T1'), calf('T2'));
  const born = (await phone.AnimalManager.pending()).map(({ id, visualId }) => ({ id, visualId }));
  expect(born.map(({ visualId }) => visualId)).toEqual(['T1', 'T2']);
  expect(JSON.parse((await calvings()).at(-1)?.calves ?? '')).toMatchObject(born);
});

test('calves and their calves that were born offline are sent with their dams and new list values', async () => {
  phone.hardware.setConnected(false);
  const { added } = await phone.store.dispatch(phone.addNewCommonEnum('Breed', 'Randall'));
  await calve('D001', calf('G1', { BREED: added.id }));
  expect(await findByEarTag('G1')).toMatchObject({ breed: 'Randall', damVisualId: 'D001' });
  await calve('G1', calf('G2'), calf('G3', { STATUS: 2, DEATH_DATE: DONE, DEATH_CAUSE: [3] }));
  phone.hardware.setConnected(true);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);

  const other = await startSyncedPhone(backend);
  const dam = await findByEarTag('G1', other);
  expect(dam).toMatchObject({ breed: 'Randall', damVisualId: 'D001', breedStatusName: 'Open' });
  expect(await findByEarTag('G2', other)).toMatchObject({ damId: dam?.sv_id, damVisualId: 'G1' });
  expect(await findByEarTag('G3', other)).toMatchObject({
    damId: dam?.sv_id,
    animalStatus: 'Dead',
    pastureId: 0,
    deathCauseId: 3,
  });
});

test('calves that were rejected or whose response was lost are stored once, and their calving after them', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await calve('D002', calf('R1'), calf('R2'), calf('R3'));
  const path = '/animals/add';
  backend.faults([
    { path, times: 1, drop: 'answer' },
    { path, times: 1, status: 400, body: { success: false, message: 'Not now.' } },
  ]);
  await sync(phone);
  const left = await phone.findUnsentRecords();
  expect(left).not.toEqual([]);
  backend.faults([]);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);

  const other = await startSyncedPhone(backend);
  const tags = (await other.AnimalManager.all()).map(({ visualId }) => visualId);
  expect(tags.filter((tag) => /^R\d$/.test(tag)).sort()).toEqual(['R1', 'R2', 'R3']);
  const calvings = await other.syncedActivityKindsByName.calving.manager.all();
  expect(calvings.filter(({ calves }) => calves.includes('R1'))).toHaveLength(1);
});

test('calves of an unfinished calving are forgotten when another user has recorded the calving', async () => {
  const other = await startSyncedPhone(backend);
  const drafts = { calves: [calf('U1')] };
  const [recorded, unrecorded] = await Promise.all(
    ['D003', 'D004'].map(async (tag) => (await findByEarTag(tag, other))?.id ?? ''),
  );
  for (const dam of [recorded, unrecorded]) await other.saveCalfDrafts(dam ?? '', drafts);
  await calve('D003', calf('U1'));
  for (const one of [phone, other]) await sync(one);
  expect(await other.getCalfDrafts(recorded ?? '')).toEqual({ calves: [] });
  expect(await other.getCalfDrafts(unrecorded ?? '')).toMatchObject(drafts);
});
