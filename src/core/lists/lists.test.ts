import type { ListKind } from '@/constants/choiceLists';
import type { ListValue } from '@/store/recordTypes';
import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
});
afterAll(() => backend.close());
afterEach(() => backend.faults([]));

const KIND = 'ActivityMedication';
/** A default list value, which users can't change. */
const DEFAULT_VALUE = 'Penicillin G';

/** Returns the names of the list values that are not deleted. */
const listNames = async (on = phone, kind: ListKind = KIND) =>
  (await on.getEnumData(kind)).filter(({ isDelete }) => !isDelete).map(({ name }) => name);

const add = async (name: string, kind: ListKind = KIND, on = phone) =>
  (await on.store.dispatch(on.addNewCommonEnum(kind, name))).added;
const value = async (name: string) =>
  (await phone.getEnumData(KIND)).findLast((value) => value.name === name) as ListValue;
const rename = async (from: string, to: string) =>
  phone.store.dispatch(phone.updateCommonEnum(await value(from), to));
const remove = async (name: string) =>
  phone.store.dispatch(phone.deleteCommonEnum(await value(name)));

test('all lists are pulled, and the store contains them', async () => {
  expect(await listNames(phone, 'BirthingEase')).not.toEqual([]);
  const { commonEnum } = phone.store.getState().commonEnum;
  expect(commonEnum.Breed?.map(({ name }) => name)).toEqual(await listNames(phone, 'Breed'));
  // Values of different lists can have the same server id.
  expect(commonEnum.AnimalType?.find(({ sv_id }) => sv_id === 1)?.name).toBe('Bull');
  expect(commonEnum.AnimalStatus?.find(({ sv_id }) => sv_id === 1)?.name).toBe('Active');
});

test('forms offer the vaccines of other phones, also after one was added on this phone', async () => {
  await add('Anthrax', 'ActivityVaccine');
  await add('Tetanus', 'ActivityVaccine', other);
  await sync(other);
  await sync(phone);
  const { ActivityVaccine } = phone.store.getState().commonEnum.commonEnum;
  expect(ActivityVaccine?.map(({ name }) => name)).toEqual(
    expect.arrayContaining(['Anthrax', 'Tetanus']),
  );
});

interface Case {
  /** The list values that both simulated phones have at the start of the test. */
  existing?: string[];
  /** The changes that the user makes while the simulated phone is offline. */
  actions: (() => Promise<unknown>)[];
  faults?: Parameters<Backend['faults']>[0];
  expected?: string[];
  unexpected?: string[];
}

const rejection = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };

const cases: Record<string, Case> = {
  'an added value': { actions: [() => add(' Aloe ')], expected: ['Aloe'] },
  'a renamed value': {
    existing: ['Iodine'],
    actions: [() => rename('Iodine', 'Iodine 5%')],
    expected: ['Iodine 5%'],
    unexpected: ['Iodine'],
  },
  'a deleted value': { existing: ['Zinc'], actions: [() => remove('Zinc')], unexpected: ['Zinc'] },
  'a value that was renamed before it was sent': {
    actions: [() => add('Coper'), () => rename('Coper', 'Copper')],
    expected: ['Copper'],
    unexpected: ['Coper'],
  },
  'a value that was deleted before it was sent': {
    actions: [() => add('Mistake'), () => remove('Mistake')],
    unexpected: ['Mistake'],
  },
  'a new value with the previous name of another one': {
    existing: ['Salve'],
    actions: [() => rename('Salve', 'Old Salve'), () => add('Salve')],
    expected: ['Salve', 'Old Salve'],
  },
  'a value that was deleted and added again': {
    existing: ['Tar'],
    actions: [() => remove('Tar'), () => add('Tar')],
    expected: ['Tar'],
  },
  'a new value with the name of a default value': {
    actions: [() => add(DEFAULT_VALUE)],
    expected: [DEFAULT_VALUE],
  },
  'the deletion of a new value with the name of a default value': {
    actions: [() => add(DEFAULT_VALUE.toLowerCase()), () => remove(DEFAULT_VALUE.toLowerCase())],
    expected: [DEFAULT_VALUE],
    unexpected: [DEFAULT_VALUE.toLowerCase()],
  },
  'a value whose first response was lost': {
    actions: [() => add('Vinegar')],
    faults: [{ path: '/enums/view-or-create', times: 1, drop: 'answer' }],
    expected: ['Vinegar'],
  },
  'the deletion of a new value that the server always rejects': {
    actions: [() => add('Misspelt'), () => remove('Misspelt')],
    faults: [{ path: '/enums/view-or-create', body: rejection }],
    unexpected: ['Misspelt'],
  },
  'the deletion of a new value that the server rejects after a lost request': {
    actions: [() => add('Mistyped'), () => remove('Mistyped')],
    faults: [
      { path: '/enums/view-or-create', times: 1, drop: 'request' },
      { path: '/enums/view-or-create', body: rejection },
    ],
    unexpected: ['Mistyped'],
  },
  'the deletion of a new value whose response was lost before the session ended': {
    actions: [() => add('Misread'), () => remove('Misread')],
    faults: [
      { path: '/enums/view-or-create', times: 1, drop: 'answer' },
      { path: '/enums/view-or-create', times: 3, status: 401, body: '' },
    ],
    unexpected: ['Misread'],
  },
  'a deletion whose first response was lost': {
    existing: ['Lime'],
    actions: [() => remove('Lime')],
    faults: [{ path: '/enums/delete', times: 1, drop: 'answer' }],
    unexpected: ['Lime'],
  },
};

test.each(Object.entries(cases))(
  '%s is the same on both phones after a sync',
  async (_, { existing = [], actions, faults = [], expected = [], unexpected = [] }) => {
    for (const name of existing) await add(name);
    await sync(phone);
    phone.hardware.setConnected(false);
    for (const step of actions) await step();
    phone.hardware.setConnected(true);
    backend.faults(faults);
    for (const _fault of [1, ...faults]) await sync(phone);
    expect(await phone.findUnsentRecords()).toEqual([]);
    await sync(other);
    const list = await listNames();
    expect(await listNames(other)).toEqual(list);
    expect(list).toEqual([...new Set(list)]);
    expect(list).toEqual(expect.arrayContaining(expected));
    for (const name of unexpected) expect(list).not.toContain(name);
  },
);

const firstResponses = { lost: { drop: 'answer' as const }, rejected: { body: rejection } };

test.each([
  ['renamed', 'lost'],
  ['renamed', 'rejected'],
  ['deleted', 'lost'],
  ['deleted', 'rejected'],
] as const)(
  'a new value that was %s after its first response was %s keeps this change',
  async (change, response) => {
    const name = `${change} ${response}`;
    await add(name);
    backend.faults([{ path: '/enums/view-or-create', ...firstResponses[response] }]);
    await phone.pushUnsentRecords();
    backend.faults([]);
    await (change === 'renamed' ? rename(name, `${name} now`) : remove(name));
    await sync(phone);
    expect(await phone.findUnsentRecords()).toEqual([]);
    await sync(other);
    for (const on of [phone, other]) {
      const found = (await listNames(on)).filter((found) => found.startsWith(name));
      expect(found).toEqual(change === 'renamed' ? [`${name} now`] : []);
    }
    expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
  },
);

test.each([
  ['request', 'another user', () => other],
  ['answer', 'the same user', () => phone],
] as const)(
  'after the first %s was lost, a renamed value stays another one than the value to which %s gives its old name',
  async (drop, _, getPhone) => {
    const name = `Lost ${drop}`;
    await add(name);
    backend.faults([{ path: '/enums/view-or-create', drop }]);
    await phone.pushUnsentRecords();
    backend.faults([]);
    await rename(name, `${name} now`);
    await add(name, KIND, getPhone());
    for (const on of [other, phone, other]) await sync(on);
    for (const on of [phone, other]) {
      const found = (await listNames(on)).filter((found) => found.startsWith(name));
      expect(found.sort()).toEqual([name, `${name} now`]);
    }
  },
);

test('a value that was renamed before its first response was lost gets the later name of another user', async () => {
  await add('Vitamine');
  await rename('Vitamine', 'Vitamin');
  backend.faults([{ path: '/enums/view-or-create', drop: 'answer' }]);
  await phone.pushUnsentRecords();
  backend.faults([]);
  await sync(other);
  const found = (await other.getEnumData(KIND)).find(({ name }) => name === 'Vitamin');
  await other.store.dispatch(other.updateCommonEnum(found as ListValue, 'Vitamin B'));
  for (const on of [other, phone, other]) await sync(on);
  for (const on of [phone, other])
    expect((await listNames(on)).filter((name) => /Vitamin/.test(name))).toEqual(['Vitamin B']);
});

test.each([
  ['was never sent', 'Garlic', []],
  ['was rejected', 'Onion', [{ path: '/enums/view-or-create', body: rejection }]],
])(
  'deleting a new value that %s does not delete a value with the same name from another phone',
  async (_, name, faults) => {
    await add(name);
    backend.faults(faults);
    if (faults.length > 0) await phone.pushUnsentRecords();
    backend.faults([]);
    await remove(name);
    await add(name, KIND, other);
    for (const on of [other, phone, other]) await sync(on);
    expect(await listNames()).toContain(name);
    expect(await listNames(other)).toContain(name);
  },
);

test('a rejected name stays pending and does not stop other values', async () => {
  await add('Honey');
  await sync(phone);
  await rename('Honey', 'Sugar');
  await add('Salt');
  backend.faults([{ path: '/enums/add', body: rejection }]);
  await sync(phone);
  expect(phone.store.getState().sync.syncIconError).toBe(true);
  expect((await phone.findUnsentRecords()) as ListValue[]).toMatchObject([{ name: 'Sugar' }]);
  backend.faults([]);
  await sync(phone);
  await sync(other);
  expect(await listNames(other)).toEqual(expect.arrayContaining(['Sugar', 'Salt']));
});

test('a new value that is rejected after its first request was lost is reported once', async () => {
  const path = '/enums/view-or-create';
  await add('Gin');
  backend.faults([
    { path, times: 1, drop: 'request' },
    { path, body: rejection },
  ]);
  await sync(phone);
  const rejected = Object.values(phone.store.getState().sync.refused).flat();
  expect(rejected).toEqual([{ what: KIND, which: ['Gin'], why: 'No' }]);
});

test('activities refer to a list value by its server id as soon as it has one', async () => {
  const [cow] = await phone.AnimalManager.all();
  const move = async (purposeName: string) => {
    const purpose = await add(purposeName, 'ActivityPurpose');
    const [row] = await phone.syncedActivityKindsByName.pastureMovement.add({
      userId: 1,
      activityType: 'Pasture Movement',
      activityDate: '2026-03-05T10:00:00.000Z',
      activityCreatedOn: '2026-03-05T10:00:00.000Z',
      movementDate: '2026-03-05T10:00:00.000Z',
      notes: '',
      pastureId: 2,
      pastureName: 'Far',
      contactId: '',
      contactName: '',
      purposeId: purpose.id,
      purposeName,
      animals: [{ id: cow?.sv_id ?? 0, animalLocalId: cow?.id ?? '' }],
    });
    return row?.id ?? '';
  };
  const moved = [await move('Show'), await move('Quarantine')];
  await sync(phone);
  const rows = await phone.syncedActivityKindsByName.pastureMovement.manager.byLocalIds(moved);
  const purposes = await phone.getEnumData('ActivityPurpose');
  expect(
    rows.map((row) => phone.getActivityCommonEnum(purposes, row.activityPurposeId, 'nameless')),
  ).toEqual(['Show', 'Quarantine']);
  expect(rows.map((row) => Number(row.activityPurposeId) > 0)).toEqual([true, true]);
  const unsent = [await add('Unsent', 'ActivityPurpose')];
  expect(phone.getActivityCommonEnum(unsent, '0', 'nameless')).toBe('nameless');
});

test('a form adds a value on the server at once, or uses an existing one', async () => {
  const { dispatch } = phone.store;
  const { added } = await dispatch(phone.addDeathCause('DeathCause', 'Lightning'));
  expect(added).toMatchObject({ name: 'Lightning', sv_id: expect.any(Number) });
  const before = await listNames(phone, 'DeathCause');
  expect((await dispatch(phone.addDeathCause('DeathCause', 'lightning'))).added).toEqual(added);
  expect(await listNames(phone, 'DeathCause')).toEqual(before);
  await dispatch(phone.deleteCommonEnum(added));
  await sync(phone);
  await dispatch(phone.addDeathCause('DeathCause', 'Lightning'));
  expect(await listNames(phone, 'DeathCause')).toContain('Lightning');
  backend.faults([{ path: '/enums/view-or-create', body: rejection }]);
  await expect(dispatch(phone.addDeathCause('DeathCause', 'Storm'))).rejects.toThrow('No');
});

test('the name of the ranch is sent, and the reasons of the contact form are requested', async () => {
  const { dispatch, getState } = phone.store;
  await dispatch(phone.addRanch('Long Creek'));
  expect(getState().user.ranch?.name).toBe('Long Creek');
  await dispatch(phone.getContactReasons());
  expect(getState().enums.contactReason).toContainEqual(
    expect.objectContaining({ sv_id: 6, name: 'Delete Account' }),
  );
});

test('a list is sorted alphabetically, ignoring case and accents', async () => {
  const inOrder = ['epsom salt', 'étain', 'Éther', 'Eucalyptus'];
  for (const name of inOrder.toReversed()) await add(name);
  expect((await listNames()).filter((name) => inOrder.includes(name))).toEqual(inOrder);
});
