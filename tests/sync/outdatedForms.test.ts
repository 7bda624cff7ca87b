import { type Backend, startBackend } from '../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../helpers/phone';

// Two people, or two devices of one, each with an older copy of what the other has changed.

let backend: Backend;
let one: Phone;
let other: Phone;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
  one = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
});
afterEach(() => backend.close());

const pastures = async (on: Phone) =>
  (await on.pastureList.get()).sort((a, b) => Number(a.sv_id) - Number(b.sv_id));

test('a new area keeps the name that the pasture has been given meanwhile', async () => {
  const [mine] = await pastures(one);
  const [theirs] = await pastures(other);
  const form = ({ name, acres, polygon }: typeof mine & object) => ({ name, acres, polygon });
  if (!mine || !theirs) throw new Error('There is no pasture');
  await other.store.dispatch(other.savePasture({ ...form(theirs), name: 'River Bend' }, theirs));
  await one.store.dispatch(
    one.savePasture({ ...form(mine), name: mine.name ?? '', acres: '55' }, mine),
  );
  await sync(other);
  expect((await pastures(other))[0]).toMatchObject({ name: 'River Bend', acres: '55' });
});

const preferences = (on: Phone) =>
  on.store.getState().userPreferences.userPreferences?.userPreferences ?? [];
const unit = (on: Phone, key: string) =>
  preferences(on).find(({ fieldKey }) => fieldKey === key)?.fieldValue;
const choose = (on: Phone, key: string, fieldValue: string) =>
  on.store.dispatch(
    on.updateUserPreferences(
      preferences(on).map((one) => (one.fieldKey === key ? { ...one, fieldValue } : one)),
    ),
  );

test('a unit chosen offline takes back no other', async () => {
  const weight = unit(one, 'WeightUnit') === '1' ? '2' : '1';
  one.hardware.setConnected(false);
  await choose(other, 'CurrencyUnit', '6');
  await choose(one, 'WeightUnit', weight);
  one.hardware.setConnected(true);
  await sync(one);
  await sync(other);
  for (const phone of [one, other]) {
    expect([unit(phone, 'CurrencyUnit'), unit(phone, 'WeightUnit')]).toEqual(['6', weight]);
  }
});

test('a corrected name of the owner keeps the name that the ranch was given last', async () => {
  const names = ({ store }: Phone) => {
    const { userInfo, ranch } = store.getState().user;
    return { fullName: userInfo?.fullName, ranchName: ranch?.name };
  };
  const rename = (on: Phone, changes: { fullName?: string; ranchName?: string }) =>
    on.store.dispatch(on.updateProfile({ userId: 1, ...changes }));
  const { ranchName = '' } = names(one);
  await rename(other, { ranchName: 'Blue Hills' });
  await rename(one, { fullName: 'Samuel Miller' });
  expect(names(one)).toEqual({ fullName: 'Samuel Miller', ranchName: 'Blue Hills' });
  await rename(one, { ranchName });
  for (const phone of [other, one]) {
    await sync(phone);
    expect(names(phone)).toEqual({ fullName: 'Samuel Miller', ranchName });
  }
});

const MONDAY = '2026-03-09T10:00:00.000Z';
const FRIDAY = '2026-03-13T14:00:00.000Z';
const hour = 60 * 60_000;
const earlier = (time: string, milliseconds: number) =>
  new Date(Date.parse(time) - milliseconds).toISOString();

describe('of a task', () => {
  const task = async (on: Phone) => {
    const [found] = (await on.getTasks()).filter(({ name }) => name.startsWith('Fence'));
    if (!found) throw new Error('There is no task');
    return found;
  };

  beforeEach(async () => {
    await one.addTask({
      name: 'Fence',
      description: 'old',
      taskTypeId: 109,
      taskTypeDesc: '9',
      dueDate: MONDAY,
      remindMeDate: MONDAY,
      durationId: 1601,
      links: [{ entityName: 'Cattle', entityId: 1 }],
    });
    await sync(one);
    await sync(other);
  });

  type Deed = (on: Phone, id: string) => Promise<void>;
  const finish: Deed = (on, id) => on.completeTask(id);
  const edit =
    (changes: Parameters<Phone['editTask']>[1]): Deed =>
    (on, id) =>
      on.editTask(id, changes);

  test.each<[string, Deed, Deed, object]>([
    [
      'the new day and name stay when it is done offline',
      edit({ name: 'Fence north', dueDate: FRIDAY, remindMeDate: FRIDAY }),
      finish,
      { name: 'Fence north', dueDate: FRIDAY, taskStatusId: 3 },
    ],
    [
      'it stays done when its note is corrected',
      finish,
      edit({ description: 'new' }),
      { description: 'new', taskStatusId: 3 },
    ],
    [
      'an earlier reminder comes as long before its new day',
      edit({ dueDate: FRIDAY, remindMeDate: FRIDAY }),
      edit({ remindMeDate: earlier(MONDAY, hour) }),
      { dueDate: FRIDAY, remindMeDate: earlier(FRIDAY, hour) },
    ],
    [
      'new animals stay when its name is corrected',
      edit({ links: [{ entityName: 'Cattle', entityId: 2 }] }),
      edit({ name: 'Fence south' }),
      { name: 'Fence south', children: [expect.objectContaining({ entityId: 2 })] },
    ],
  ])('%s', async (_, theirs, ours, expected) => {
    one.hardware.setConnected(false);
    await theirs(other, (await task(other)).id);
    await sync(other);
    await ours(one, (await task(one)).id);
    one.hardware.setConnected(true);
    for (const phone of [one, other]) {
      await sync(phone);
      expect(await task(phone)).toMatchObject(expected);
    }
    expect(await one.findUnsentRecords()).toEqual([]);
  });
});

const correct = async (on: Phone, id: number, change: object) => {
  const cow = await on.AnimalManager.byServerId(id);
  if (!cow) throw new Error('There is no such cow');
  await on.store.dispatch(
    on.updateAnimals(id, { ...on.initialAnimalFormValues(cow), ...change }, cow),
  );
};

test('two people who each put an animal into a group find it in both', async () => {
  const [cow] = await one.AnimalManager.all();
  const id = cow?.sv_id ?? 0;
  const groups = cow?.multiGroupIds ?? [];
  const [mine, theirs] = [2, 3].map((group) => ({ CATTLE_GROUPS: [...groups, group] }));
  const opened = await other.AnimalManager.byServerId(id);
  await correct(one, id, mine ?? {});
  await sync(other);
  if (!opened) throw new Error('There is no such cow');
  const form = { ...other.initialAnimalFormValues(opened), ...theirs };
  await other.store.dispatch(other.updateAnimals(id, form, opened));
  expect((await other.AnimalManager.byServerId(id))?.multiGroupIds).toEqual([...groups, 2, 3]);
});

test('an EID that somebody puts back on purpose stays so, beside a change of their own', async () => {
  const cow = (on: Phone) => on.AnimalManager.byServerId(1);
  const eid = (await cow(one))?.eid;
  await correct(one, 1, { EID: '840009' });
  await sync(other);
  await correct(other, 1, { EID: eid, NOTES: 'the chip belongs to another' });
  await sync(one);
  await sync(other);
  expect(await cow(other)).toMatchObject({ eid, notes: 'the chip belongs to another' });
});

test('a task that somebody moves back, with a reason, stays moved back', async () => {
  const [task] = await one.getTasks();
  if (!task) throw new Error('There is no task');
  const { sv_id, dueDate } = task;
  await one.editTask(task.id, { dueDate: FRIDAY });
  await sync(one);
  await sync(other);
  const theirs = await other.getTaskByServerId(sv_id);
  const putBack = { dueDate, description: 'not next week' };
  await other.editTask(theirs?.id ?? '', putBack);
  for (const phone of [other, one, other]) await sync(phone);
  expect(await other.getTaskByServerId(sv_id)).toMatchObject(putBack);
});
