import { type Backend, startBackend } from '../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../helpers/phone';

// Two phones change the same record, and one of them still has an older copy of it.

let backend: Backend;
let phoneA: Phone;
let phoneB: Phone;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
  phoneA = await startSyncedPhone(backend);
  phoneB = await startSyncedPhone(backend);
});
afterEach(() => backend.close());

const pastures = async (on: Phone) =>
  (await on.pastureList.get()).sort((a, b) => Number(a.sv_id) - Number(b.sv_id));

test('a new area does not undo a new name from another phone', async () => {
  const [mine] = await pastures(phoneA);
  const [theirs] = await pastures(phoneB);
  if (!mine || !theirs) throw new Error('There is no pasture');
  await phoneB.store.dispatch(phoneB.savePasture({ name: 'River Bend' }, theirs));
  await phoneA.store.dispatch(phoneA.savePasture({ acres: '55' }, mine));
  await sync(phoneB);
  expect((await pastures(phoneB))[0]).toMatchObject({ name: 'River Bend', acres: '55' });
});

test('a form that is corrected after a lost response leaves nothing of the first save', async () => {
  const { dispatch } = phoneA.store;
  const [animal] = await phoneA.AnimalManager.all();
  if (!animal) throw new Error('There is no animal');
  const form = phoneA.initialAnimalFormValues(animal);
  const savedFields = new Set<string>();
  const saveAnimal = (NOTES: typeof form.NOTES, group: number) =>
    dispatch(
      phoneA.updateAnimals(
        animal.sv_id,
        { ...form, NOTES, CATTLE_GROUPS: [group] },
        animal,
        savedFields,
      ),
    );

  backend.faults([{ path: '/animals/update', times: 1, drop: 'answer' }]);
  await expect(saveAnimal('wrong cow', 1)).rejects.toThrow('No Internet Connection');
  await saveAnimal(form.NOTES, 2);
  await sync(phoneB);
  const corrected = await phoneB.AnimalManager.byServerId(animal.sv_id);
  expect(corrected).toMatchObject({ notes: animal.notes, multiGroupIds: [2] });
});

test('a form that is opened again with the old record does not undo its earlier save', async () => {
  const { dispatch } = phoneA.store;
  const [animal] = await phoneA.AnimalManager.all();
  if (!animal) throw new Error('There is no animal');
  const form = phoneA.initialAnimalFormValues(animal);
  for (const change of [{ CATTLE_NAME: 'Daisy' }, { NOTES: 'calm' }])
    await dispatch(phoneA.updateAnimals(animal.sv_id, { ...form, ...change }, animal));
  const saved = await phoneA.AnimalManager.byServerId(animal.sv_id);
  expect(saved).toMatchObject({ name: 'Daisy', notes: 'calm' });
});

const preferences = (on: Phone) =>
  on.store.getState().userPreferences.userPreferences?.userPreferences ?? [];
const unit = (on: Phone, key: string) =>
  preferences(on).find(({ fieldKey }) => fieldKey === key)?.fieldValue;
const setPreference = (on: Phone, key: string, fieldValue: string) =>
  on.store.dispatch(
    on.updateUserPreferences(
      preferences(on).map((preference) =>
        preference.fieldKey === key ? { ...preference, fieldValue } : preference,
      ),
    ),
  );

test('a preference changed offline does not undo another one from another phone', async () => {
  const weight = unit(phoneA, 'WeightUnit') === '1' ? '2' : '1';
  phoneA.hardware.setConnected(false);
  await setPreference(phoneB, 'CurrencyUnit', '6');
  await setPreference(phoneA, 'WeightUnit', weight);
  phoneA.hardware.setConnected(true);
  await sync(phoneA);
  await sync(phoneB);
  for (const phone of [phoneA, phoneB]) {
    expect([unit(phone, 'CurrencyUnit'), unit(phone, 'WeightUnit')]).toEqual(['6', weight]);
  }
});

test('a new name of the owner does not undo a new name of the ranch', async () => {
  const names = ({ store }: Phone) => {
    const { userInfo, ranch } = store.getState().user;
    return { fullName: userInfo?.fullName, ranchName: ranch?.name };
  };
  const rename = (on: Phone, changes: { fullName?: string; ranchName?: string }) =>
    on.store.dispatch(on.updateProfile({ userId: 1, ...changes }));
  const { ranchName = '' } = names(phoneA);
  await rename(phoneB, { ranchName: 'Blue Hills' });
  await rename(phoneA, { fullName: 'Samuel Miller' });
  expect(names(phoneA)).toEqual({ fullName: 'Samuel Miller', ranchName: 'Blue Hills' });
  await rename(phoneA, { ranchName });
  for (const phone of [phoneB, phoneA]) {
    await sync(phone);
    expect(names(phone)).toEqual({ fullName: 'Samuel Miller', ranchName });
  }
});

const MONDAY = '2026-03-09T10:00:00.000Z';
const FRIDAY = '2026-03-13T14:00:00.000Z';
const hour = 60 * 60_000;
const earlier = (time: string, milliseconds: number) =>
  new Date(Date.parse(time) - milliseconds).toISOString();

describe('a task that both phones change', () => {
  const task = async (on: Phone) => {
    const [found] = (await on.getTasks()).filter(({ name }) => name.startsWith('Fence'));
    if (!found) throw new Error('There is no task');
    return found;
  };

  beforeEach(async () => {
    await phoneA.addTask({
      name: 'Fence',
      description: 'old',
      taskTypeId: 109,
      taskTypeDesc: '9',
      dueDate: MONDAY,
      remindMeDate: MONDAY,
      durationId: 1601,
      links: [{ entityName: 'Cattle', entityId: 1 }],
    });
    await sync(phoneA);
    await sync(phoneB);
  });

  type TaskChange = (on: Phone, id: string) => Promise<void>;
  const finish: TaskChange = (on, id) => on.completeTask(id);
  const edit =
    (changes: Parameters<Phone['editTask']>[1]): TaskChange =>
    (on, id) =>
      on.editTask(id, changes);

  test.each<[string, TaskChange, TaskChange, object]>([
    [
      'keeps its new date and name when it is finished offline',
      edit({ name: 'Fence north', dueDate: FRIDAY, remindMeDate: FRIDAY }),
      finish,
      { name: 'Fence north', dueDate: FRIDAY, taskStatusId: 3 },
    ],
    [
      'stays finished when its description is changed',
      finish,
      edit({ description: 'new' }),
      { description: 'new', taskStatusId: 3 },
    ],
    [
      'moves its earlier reminder along with its new date',
      edit({ dueDate: FRIDAY, remindMeDate: FRIDAY }),
      edit({ remindMeDate: earlier(MONDAY, hour) }),
      { dueDate: FRIDAY, remindMeDate: earlier(FRIDAY, hour) },
    ],
    [
      'keeps its new animals when its name is changed',
      edit({ links: [{ entityName: 'Cattle', entityId: 2 }] }),
      edit({ name: 'Fence south' }),
      { name: 'Fence south', children: [expect.objectContaining({ entityId: 2 })] },
    ],
  ])('%s', async (_, theirs, ours, expected) => {
    phoneA.hardware.setConnected(false);
    await theirs(phoneB, (await task(phoneB)).id);
    await sync(phoneB);
    await ours(phoneA, (await task(phoneA)).id);
    phoneA.hardware.setConnected(true);
    for (const phone of [phoneA, phoneB]) {
      await sync(phone);
      expect(await task(phone)).toMatchObject(expected);
    }
    expect(await phoneA.findUnsentRecords()).toEqual([]);
  });
});

const updateCow = async (on: Phone, id: number, change: object) => {
  const cow = await on.AnimalManager.byServerId(id);
  if (!cow) throw new Error('There is no such cow');
  await on.store.dispatch(
    on.updateAnimals(id, { ...on.initialAnimalFormValues(cow), ...change }, cow),
  );
};

test('an animal that two phones add to different groups is in both groups', async () => {
  const [cow] = await phoneA.AnimalManager.all();
  const id = cow?.sv_id ?? 0;
  const groups = cow?.multiGroupIds ?? [];
  const [mine, theirs] = [2, 3].map((group) => ({ CATTLE_GROUPS: [...groups, group] }));
  const opened = await phoneB.AnimalManager.byServerId(id);
  await updateCow(phoneA, id, mine ?? {});
  await sync(phoneB);
  if (!opened) throw new Error('There is no such cow');
  const form = { ...phoneB.initialAnimalFormValues(opened), ...theirs };
  await phoneB.store.dispatch(phoneB.updateAnimals(id, form, opened));
  expect((await phoneB.AnimalManager.byServerId(id))?.multiGroupIds).toEqual([...groups, 2, 3]);
});

test('an EID that is changed back together with another field stays changed back', async () => {
  const cow = (on: Phone) => on.AnimalManager.byServerId(1);
  const eid = (await cow(phoneA))?.eid;
  await updateCow(phoneA, 1, { EID: '840009' });
  await sync(phoneB);
  await updateCow(phoneB, 1, { EID: eid, NOTES: 'the chip belongs to another' });
  await sync(phoneA);
  await sync(phoneB);
  expect(await cow(phoneB)).toMatchObject({ eid, notes: 'the chip belongs to another' });
});

test('a task’s date that is changed back together with the description stays changed back', async () => {
  const [task] = await phoneA.getTasks();
  if (!task) throw new Error('There is no task');
  const { sv_id, dueDate } = task;
  await phoneA.editTask(task.id, { dueDate: FRIDAY });
  await sync(phoneA);
  await sync(phoneB);
  const theirs = await phoneB.getTaskByServerId(sv_id);
  const putBack = { dueDate, description: 'not next week' };
  await phoneB.editTask(theirs?.id ?? '', putBack);
  for (const phone of [phoneB, phoneA, phoneB]) await sync(phone);
  expect(await phoneB.getTaskByServerId(sv_id)).toMatchObject(putBack);
});
