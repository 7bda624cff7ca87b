import { setImmediate } from 'node:timers/promises';
import { breedingMovement, calvingActivity } from '@/database/tables/activityTables';
import { notification } from '@/database/tables/notifications';
import type { Animal } from '@/store/recordTypes';
import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../tests/helpers/phone';
import type { AnimalFormValues } from './convertAnimalFormToRequest';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeAll(async () => {
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
});
// If a test fails, it must not leave faults or unsent records to the next tests.
afterEach(async () => {
  backend.faults([]);
  phone.hardware.setConnected(true);
  await sync(phone);
});
afterAll(() => backend.close());

const findByEarTag = async (visualId: string, on = phone) =>
  (await on.AnimalManager.all()).filter((row) => row.visualId === visualId);

/** Syncs the second simulated phone and returns its animals with this ear tag. */
async function findOnOtherPhone(visualId: string) {
  await sync(other);
  return findByEarTag(visualId, other);
}

/** Returns the number of requests that tried to add an animal. */
const countAddRequests = (visualId: string) =>
  backend
    .requests()
    .filter(
      ({ path, body }) => path.endsWith('/animals/add') && JSON.stringify(body).includes(visualId),
    ).length;

const heifer: AnimalFormValues = {
  VISUAL_ID: 'NEW1',
  EID: '',
  TYPE: 4,
  STATUS: 1,
  BREED: 1,
  PASTURE: 1,
  CATTLE_GROUPS: [1, 2],
  BIRTH_DATE: new Date(2024, 2, 3),
  PURCHASE_PRICE: '1250.5',
  PURCHASE_WEIGHT: '700',
  OWNERS_NAME: null,
};
const rejection = (text: string) => ({
  body: { statusCode: 400, success: false, message: text, errors: [text], result: null },
});

test('an animal is added, changed and deleted, and stored without a pull', async () => {
  const { dispatch } = phone.store;
  const { result, message } = await dispatch(phone.addAnimal(heifer));
  expect(message).toBe('Animal NEW1 has been added.');
  const [row] = await findByEarTag('NEW1');
  expect(row).toMatchObject({ sv_id: result.id, purchasePrice: 1250.5, multiGroupIds: [1, 2] });
  expect(new Date(row?.birthDate ?? 0).toDateString()).toBe('Sun Mar 03 2024');
  expect(phone.initialAnimalFormValues(row)).toMatchObject({
    ...heifer,
    BIRTH_DATE: expect.any(Date),
  });

  await dispatch(phone.updateAnimals(result.id, { ...heifer, NOTES: 'calm' }));
  expect(await findByEarTag('NEW1')).toMatchObject([{ id: row?.id, notes: 'calm' }]);

  await dispatch(phone.deleteAnimal(result.id));
  expect(await findByEarTag('NEW1')).toMatchObject([{ isDeleted: true }]);
  expect(await findOnOtherPhone('NEW1')).toMatchObject([{ notes: 'calm', isDeleted: true }]);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});

test('a new ear tag of a parent is updated on its children, on every phone', async () => {
  const { dispatch } = phone.store;
  const { result: parent } = await dispatch(phone.addAnimal({ ...heifer, VISUAL_ID: 'OLD' }));
  const child = { ...heifer, VISUAL_ID: 'CHILD', DAM_ID: parent.id, SIRE_ID: parent.id };
  await dispatch(phone.addAnimal(child));
  await sync(other);
  await dispatch(phone.updateAnimals(parent.id, { ...heifer, VISUAL_ID: 'FRESH' }));
  const named = [{ damVisualId: 'FRESH', sireVisualId: 'FRESH' }];
  expect(await findByEarTag('CHILD')).toMatchObject(named);
  expect(await findOnOtherPhone('CHILD')).toMatchObject(named);
});

test('a new ear tag is updated in breedings, calvings and notifications of the animal', async () => {
  const { dispatch } = phone.store;
  const { id } = (await dispatch(phone.addAnimal({ ...heifer, VISUAL_ID: 'OLD' }))).result;
  const sv_id = 999;
  const color = { colorId: 1, colorCode: '#FFFFFF' };
  const calvesOf = (visualId: string) => [
    // Calvings that were recorded on this phone have another format than pulled ones.
    { id: 'here', sv_id, calves: JSON.stringify([{ id: 'rcalf', sv_id: id, visualId }]) },
    {
      id: 'pulled',
      sv_id,
      calves: JSON.stringify([
        { id: 7, visualId: 'B-7' },
        { id, visualId },
      ]),
    },
    { id: 'stillborn', sv_id, calves: '' },
  ];
  const breedingsOf = (visualId: string) => [
    { id: 'bull', sv_id, bull: `[7,${id}]`, bullVisualId: JSON.stringify(['B-7', visualId]) },
    { id: 'donor', sv_id, bull: '', donorCow: id, donorCowVisualId: visualId },
  ];
  await phone.database.write(async (writer) => {
    await writer.insert(calvingActivity).values(calvesOf('OLD'));
    await writer.insert(breedingMovement).values(breedingsOf('OLD'));
    await writer
      .insert(notification)
      .values({ sv_id, animals: [{ id, visualId: 'OLD', ...color }] });
  });
  await dispatch(phone.updateAnimals(id, { ...heifer, VISUAL_ID: 'FRESH' }));
  const { calving, breeding } = phone.syncedActivityKindsByName;
  expect(await calving.manager.byServerIds([sv_id])).toMatchObject(calvesOf('FRESH'));
  expect(await breeding.manager.byServerIds([sv_id])).toMatchObject(breedingsOf('FRESH'));
  expect(
    await phone.database.read.rows(`SELECT animals FROM notification WHERE sv_id = ${sv_id}`),
  ).toEqual([[JSON.stringify([{ id, visualId: 'FRESH', ...color }])]]);
});

test.each([
  ['was not sent yet', 'Longhorn', false],
  ['a sync is just sending', 'Dexter', true],
])('an animal can have a new breed that %s', async (_, breed, isBeingSent) => {
  const { dispatch } = phone.store;
  const { added } = await dispatch(phone.addNewCommonEnum('Breed', breed));
  const path = '/enums/view-or-create';
  backend.faults([{ path, delayMs: 100 }]);
  const running = isBeingSent && sync(phone);
  const hasArrived = () => backend.requests().some((sent) => sent.path === path && !sent.status);
  while (running && !hasArrived()) await setImmediate();
  await dispatch(phone.addAnimal({ ...heifer, VISUAL_ID: breed, BREED: added.id }));
  await running;
  backend.faults([]);
  expect(await findByEarTag(breed)).toMatchObject([{ breed }]);
});

test('if the new breed of an animal is rejected, the error contains its name, and the animal can be saved again', async () => {
  const { dispatch } = phone.store;
  const { added } = await dispatch(phone.addNewCommonEnum('Breed', 'Unicorn'));
  backend.faults([{ path: '/enums/view-or-create', times: 1, ...rejection('No') }]);
  const form = { ...heifer, VISUAL_ID: 'MYTH', BREED: added.id };
  await expect(dispatch(phone.addAnimal(form))).rejects.toThrow('“Unicorn” could not be added');
  expect(countAddRequests('MYTH')).toBe(0);
  await dispatch(phone.addAnimal(form));
  expect(await findByEarTag('MYTH')).toMatchObject([{ breed: 'Unicorn' }]);
});

test('a rejected change throws the server’s message and stores nothing', async () => {
  const { dispatch } = phone.store;
  const before = await phone.AnimalManager.all();
  backend.faults([
    { path: '/animals/*', method: 'POST', times: 3, ...rejection('Ask the owner.') },
  ]);
  for (const refused of [
    () => dispatch(phone.addAnimal(heifer)),
    () => dispatch(phone.updateAnimals(1, heifer)),
    () => dispatch(phone.deleteAnimal(1)),
  ]) {
    await expect(refused()).rejects.toThrow('Ask the owner.');
  }
  expect(await phone.AnimalManager.all()).toEqual(before);
});

test('an error of the server in one record does not prevent users from editing the animal', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { dispatch } = phone.store;
  const [cow] = await phone.AnimalManager.all();
  const date = new Date().toISOString();
  const animals = [{ id: cow?.sv_id ?? 0, animalLocalId: cow?.id ?? '', date, weight: '610' }];
  await phone.syncedActivityKindsByName.weightMeasurement.add({
    ...{ userId: 1, activityType: '', activityDate: date, activityCreatedOn: date, notes: '' },
    animals,
  });
  const { added } = await dispatch(phone.addNewCommonEnum('Breed', 'Auroch'));
  const status = 500;
  backend.faults([
    { path: '/activities/weight-measurement', status },
    { path: '/enums/view-or-create', status },
  ]);
  const edit = (changes: AnimalFormValues) =>
    dispatch(
      phone.updateAnimals(
        cow?.sv_id ?? 0,
        { ...phone.initialAnimalFormValues(cow), ...changes },
        cow,
      ),
    );
  await edit({ NOTES: 'limps' });
  expect(await findOnOtherPhone(cow?.visualId ?? '')).toMatchObject([{ notes: 'limps' }]);
  await expect(edit({ BREED: added.id })).rejects.toThrow('“Auroch” could not be added');
});

test('a retry after a lost response adds no second animal, but another form with the same ear tag does', async () => {
  backend.faults([{ path: '/animals/add', times: 1, drop: 'answer' }]);
  const { dispatch } = phone.store;
  const lost = { ...heifer, VISUAL_ID: 'LOST' };
  await expect(dispatch(phone.addAnimal(lost, 'form'))).rejects.toThrow('No Internet Connection');
  await dispatch(phone.addAnimal({ ...lost, EID: '840002' }));
  await dispatch(phone.addAnimal({ ...lost, NOTES: 'limps' }, 'form'));
  expect((await findOnOtherPhone('LOST')).map(({ eid, notes }) => [eid, notes]).sort()).toEqual([
    ['', 'limps'],
    ['840002', ''],
  ]);
});

const addCow = (VISUAL_ID: string) =>
  phone.store.dispatch(phone.addAnimal({ ...heifer, VISUAL_ID, CATTLE_GROUPS: [] }));

/** Opens the form of an animal, changes some fields and saves it. */
async function editCow(visualId: string, changes: AnimalFormValues) {
  const [opened] = (await findByEarTag(visualId)) as [Animal];
  const form = { ...phone.initialAnimalFormValues(opened), ...changes };
  await phone.store.dispatch(phone.updateAnimals(opened.sv_id, form, opened));
}

/** Returns the values that all activities of one animal have in common. */
async function createActivity(visualId: string) {
  const [cow] = (await findByEarTag(visualId)) as [Animal];
  const date = new Date().toISOString();
  return {
    userId: 1,
    activityType: '',
    activityDate: date,
    activityCreatedOn: date,
    movementDate: date,
    notes: '',
    animals: [{ id: cow.sv_id, animalLocalId: cow.id, date, salePrice: '900' }],
  };
}

const moveToGroup = async (visualId: string, groupId: number) =>
  phone.syncedActivityKindsByName.groupMovement.add({
    ...(await createActivity(visualId)),
    groupId,
    groupName: '',
    purposeId: '',
    purposeName: '',
    contactId: 1,
    contactName: '',
  });

test('the groups of a cow are those of the latest form or activity', async () => {
  await addCow('MOVES');
  const groups = async () => {
    await sync(phone);
    await sync(phone);
    return (await findByEarTag('MOVES'))[0]?.multiGroupIds;
  };

  await editCow('MOVES', { CATTLE_GROUPS: [1] });
  await moveToGroup('MOVES', 2);
  expect(await groups()).toEqual([2]);
  await moveToGroup('MOVES', 3);
  await editCow('MOVES', { CATTLE_GROUPS: [3, 1] });
  expect(await groups()).toEqual([3, 1]);
  const buyer = { priceUnitId: 5, financeAgentId: 0, financeAgentLocalId: '' };
  await phone.syncedActivityKindsByName.sale.add({ ...(await createActivity('MOVES')), ...buyer });
  expect(await groups()).toEqual([]);
});

test.each([
  ['fails to store', { status: 500 }],
  ['refuses', rejection('No')],
])(
  'the groups chosen in the form replace those of an earlier movement that the server %s',
  async (_, fault) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const visualId = `STAYS${'status' in fault}`;
    await addCow(visualId);
    backend.faults([{ path: '/activities/group-movement', ...fault }]);
    await moveToGroup(visualId, 2);
    await editCow(visualId, { CATTLE_GROUPS: [1] });
    await sync(phone);
    await editCow(visualId, { NOTES: 'limps' });
    const stored = [{ multiGroupIds: [1], notes: 'limps' }];
    expect(await findByEarTag(visualId)).toMatchObject(stored);
    expect(await findOnOtherPhone(visualId)).toMatchObject(stored);
    backend.faults([]);
    for (const _ of [1, 2]) await sync(phone);
    expect(await findByEarTag(visualId)).toMatchObject(stored);
  },
);

/** Test data: the values of the animal form for a newborn calf. */
const calf: AnimalFormValues = {
  EID: '982000',
  CATTLE_NAME: 'Daisy',
  NOTES: 'small',
  TYPE: 3,
  SEX: 2,
  STATUS: 2,
  BREED: 1,
  BREEDING_STATUS: 1,
  CONCEPTION_TYPE: 2,
  OWNERSHIP: 2,
  OWNERS_NAME: 'Sam Miller',
  EAR_TAG_COLOR_ID: 2,
  BIRTH_DATE: '2026-03-03T08:00:00.000Z',
  BIRTH_WEIGHT: '80.5',
  DEATH_DATE: '2026-03-04T00:00:00',
  DEATH_CAUSE: [3],
  CATTLE_GROUPS: [2],
};

/** Adds a calf that was not sent to the server yet. Its dam has the server id 6. */
async function addCalf(VISUAL_ID: string, changes: AnimalFormValues = {}) {
  const born = phone.assignLocalIdToCalf({ ...calf, VISUAL_ID, ...changes });
  const dam = { id: 'rcow', sv_id: 6, visualId: 'D001' };
  await phone.database.write((writer) => phone.addNewbornCalves(writer, [born], dam));
  return (await phone.AnimalManager.byLocalId(born.id)) as Animal;
}

test('a calf is stored with the values of its form', async () => {
  // The form's dates and the groups of a dead calf are not stored as they were entered.
  const { BIRTH_DATE, DEATH_DATE, CATTLE_GROUPS, ...values } = calf;
  expect(phone.initialAnimalFormValues(await addCalf('FORM'))).toMatchObject(values);
});

test.each([
  ['is sent', 'BORN', []],
  [
    'that was rejected is sent again',
    'SICK',
    [{ path: '/animals/add', times: 1, ...rejection('No') }],
  ],
  [
    'whose response was lost is sent again and stored once',
    'TWIN',
    [{ path: '/animals/add', times: 1, drop: 'answer' as const }],
  ],
])('a calf born offline %s', async (_, visualId, faults) => {
  phone.hardware.setConnected(false);
  const born = await addCalf(visualId);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toHaveLength(1);
  phone.hardware.setConnected(true);
  backend.faults(faults);
  for (const _again of [1, 2, 3]) await sync(phone);
  expect(countAddRequests(visualId)).toBe(faults.length + 1);
  expect(await phone.findUnsentRecords()).toEqual([]);
  const rows = await findByEarTag(visualId);
  const { id, sv_id, serialNumber, ranch, ranchId, created_at, updated_at, namedHere, ...values } =
    born;
  expect(rows).toMatchObject([{ id, ...values }]);
  expect(await findOnOtherPhone(visualId)).toEqual([{ ...rows[0], id: expect.any(String) }]);
});

test('activities of a duplicate calf, which was pulled after a lost response, are moved to the calf', async () => {
  const { id } = await addCalf('CALF');
  backend.faults([{ path: '/animals/add', times: 2, drop: 'answer' }]);
  await sync(phone);
  const duplicate = (await findByEarTag('CALF')).find((row) => row.id !== id);
  const date = '2026-03-05T10:00:00.000Z';
  const [weaned] = await phone.weaning.add({
    userId: 1,
    activityType: 'Weaning',
    activityDate: date,
    activityCreatedOn: date,
    notes: '',
    animals: [
      { id: duplicate?.sv_id ?? 0, animalLocalId: duplicate?.id ?? '', date, weight: '520' },
    ],
  });
  await sync(phone);
  expect(await findByEarTag('CALF')).toMatchObject([{ id, weaningWeight: 520 }]);
  expect(await phone.weaning.manager.byLocalId(weaned?.id ?? '')).toMatchObject({
    animalLocalId: id,
    animalId: duplicate?.sv_id,
  });
  expect(await phone.findUnsentRecords()).toEqual([]);
});

test('deleting the duplicate of a calf, which was pulled after a lost response, keeps the calf', async () => {
  const { id } = await addCalf('TWICE');
  backend.faults([{ path: '/animals/add', times: 2, drop: 'answer' }]);
  await sync(phone);
  const duplicate = (await findByEarTag('TWICE')).find((row) => row.id !== id);
  await phone.store.dispatch(phone.deleteAnimal(duplicate?.sv_id ?? 0));
  await sync(phone);
  expect(await findByEarTag('TWICE')).toMatchObject([{ id, isDeleted: false }]);
  expect(await findOnOtherPhone('TWICE')).toMatchObject([{ isDeleted: false }]);
});

test.each([
  ['', 'A', []],
  [', also after a lost response', 'B', [{ path: '/animals/add', drop: 'answer' as const }]],
])('a refused calf is sent with a corrected ear tag%s', async (_, suffix, faults) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const [taken, free] = [`TAKEN ${suffix}`, `FREE ${suffix}`];
  const [dam] = await findByEarTag('D001');
  const day = new Date().toISOString();
  const breed = `Breed ${suffix}`;
  const { added } = await phone.store.dispatch(phone.addNewCommonEnum('Breed', breed));
  const calf = { VISUAL_ID: taken, TYPE: 3, SEX: 2, STATUS: 1, BREED: added.id, PASTURE: 1 };
  const { calving } = phone.syncedActivityKindsByName;
  const [birth] = await calving.add({
    userId: 1,
    activityType: 'Calving',
    activityDate: day,
    activityCreatedOn: day,
    calvingDate: day,
    notes: '',
    animals: [{ id: dam?.sv_id ?? 0, animalLocalId: dam?.id ?? '', visualId: 'D001' }],
    calves: [phone.assignLocalIdToCalf(calf)],
  });
  backend.faults([{ path: '/animals/add', ...rejection('Ear Tag already exists') }]);
  await sync(phone);
  const [refused] = await findByEarTag(taken);
  const form = { ...phone.initialAnimalFormValues(refused), VISUAL_ID: free, NOTES: 'small' };
  expect(form.BREED).toEqual(expect.any(Number));
  const correct = () => phone.store.dispatch(phone.updateAnimals(0, form, refused));
  await expect(correct()).rejects.toThrow('Ear Tag already exists');

  backend.faults(faults);
  if (faults.length > 0) await expect(correct()).rejects.toThrow('No Internet Connection');
  else await correct();
  backend.faults([]);
  await sync(phone);
  expect(phone.store.getState().sync.refused.animals).toEqual([]);
  expect(await phone.findUnsentRecords()).toEqual([]);
  expect(await findOnOtherPhone(taken)).toEqual([]);
  const expected = { damId: dam?.sv_id, pastureId: 1, notes: 'small', breed };
  expect(await findOnOtherPhone(free)).toMatchObject([expected]);
  const { calves } = (await calving.manager.byLocalId(birth?.id ?? '')) ?? {};
  expect(calves).toContain(free);
});

test('a calf with a new breed can be edited before the first sync', async () => {
  const { added } = await phone.store.dispatch(phone.addNewCommonEnum('Breed', 'Zebu'));
  const born = await addCalf('EARLY', { STATUS: 1, BREED: added.id });
  const form = { ...phone.initialAnimalFormValues(born), NOTES: 'strong' };
  await phone.store.dispatch(phone.updateAnimals(0, form, born));
  expect(await findOnOtherPhone('EARLY')).toMatchObject([{ breed: 'Zebu', notes: 'strong' }]);
});

test('a calf whose response was lost is not sent as another calf after the session has expired', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const born = await addCalf('LATE');
  const form = { ...phone.initialAnimalFormValues(born), VISUAL_ID: 'LATER' };
  const correct = () => phone.store.dispatch(phone.updateAnimals(0, form, born));
  const path = '/animals/add';
  backend.faults([{ path, drop: 'answer' }]);
  await phone.pushUnsentRecords();
  backend.faults([
    { path, status: 401, body: '' },
    { path: '/account/refresh', ...rejection('Expired') },
  ]);
  await expect(correct()).rejects.toThrow();
  backend.faults([]);
  await correct();
  expect(await phone.findUnsentRecords()).toEqual([]);
  expect(await findOnOtherPhone('LATE')).toEqual([]);
  expect(await findOnOtherPhone('LATER')).toHaveLength(1);
});
