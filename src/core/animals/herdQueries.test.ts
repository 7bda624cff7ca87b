import type { NewRow } from '@/database/createTableManager';
import {
  breedingMovement,
  calvingActivity,
  weaningActivity,
  weightMeasurementActivity,
  yearlingActivity,
} from '@/database/tables/activityTables';
import { type animal, pastures } from '@/database/tables/animalsAndRanch';
import { metaData } from '@/database/tables/lastPullTimes';
import { enums } from '@/database/tables/listsAndForms';
import { calendarEntity, calendars } from '@/database/tables/tasks';
import type { AnimalFilters } from '@/store/defaultListFilters';
import { type Phone, startPhone } from '../../../tests/helpers/phone';

let phone: Phone;
beforeAll(async () => {
  phone = await startPhone('http://localhost:1/api');
});
beforeEach(() => phone.database.clear());

type Row = NewRow<typeof animal>;

/** Inserts test animals. The first animal of the list counts as the one that was changed last. */
const insertAnimals = (rows: Row[]) =>
  phone.database.write((writer) =>
    phone.AnimalManager.insert(
      writer,
      rows.map((row, at) => ({ sv_id: at + 1, animalStatusId: 1, updated_at: 900 - at, ...row })),
    ),
  );

const march = (day: number, hour = 0, minute = 0) => new Date(2024, 2, day, hour, minute).getTime();
const MARCH = ['01 Mar, 2024', '31 Mar, 2024'];

const herd: Row[] = [
  {
    visualId: 'Cow-1',
    animalTypeId: 2,
    breedStatusId: 3,
    ownersName: 'Ann Hill',
    colorId: 4,
    eid: '85',
  },
  { visualId: 'cow2', animalTypeId: 2, breedStatusId: 1, multiGroupIds: [7], pastureId: 5 },
  { visualId: 'he_3', animalTypeId: 3, animalGenderId: 2, multiGroupIds: [3, 7], breedId: 9 },
  { visualId: 'bc4', animalTypeId: 3, animalGenderId: 1, multiGroupIds: [7, 9], pastureId: 6 },
  { visualId: 'bc5', animalTypeId: 3, animalGenderId: 1, multiGroupIds: [17, 70], eid: 'cow' },
  { visualId: 'sold', animalTypeId: 2, animalStatusId: 3, animalOwnershipTypeId: 1 },
  { visualId: 'dead', animalTypeId: 5, animalStatusId: 2, deathCauseIds: [3, 12] },
  { visualId: 'gone', animalTypeId: 2, isDeleted: true, financeVendorId: 8 },
  { visualId: 'new', animalTypeId: 1, sv_id: 0, animalConceptionTypeId: 2 },
];
const dated: Row[] = [
  { visualId: 'eve', birthDate: march(1) - 1, created_at: march(1) - 1, weaningWeight: 500 },
  { visualId: 'first', birthDate: march(1), created_at: march(1), weaningDate: march(1) },
  {
    visualId: 'last',
    birthDate: march(31, 23, 59),
    created_at: march(31, 23, 59),
    yearlingDate: march(9),
    deathCauseDate: march(8),
  },
  { visualId: 'after', birthDate: march(32), created_at: march(32), weaningDate: march(32) },
];
const steers: Row[] = [
  { visualId: 'castrated bull,', animalTypeId: 1, animalGenderId: 3 },
  { visualId: 'castrated calf', animalTypeId: 3, animalGenderId: 3 },
  { visualId: 'steer', animalTypeId: 5 },
];

test.each<[string, Partial<AnimalFilters>, string, Row[]?]>([
  ['nothing', {}, 'Cow-1 cow2 he_3 bc4 bc5 sold dead new'],
  [
    'emptied filters',
    { TYPE: [], BREED: null, OWNERS_NAME: '' },
    'Cow-1 cow2 he_3 bc4 bc5 sold dead new',
  ],
  ['a part of the tag or the electronic id', { VISUAL_ID: 'COW ' }, 'Cow-1 cow2 bc5'],
  ['a digit, tags first', { VISUAL_ID: '5' }, 'bc5 Cow-1'],
  ['a letter anywhere in the ear tag', { VISUAL_ID: 'c' }, 'Cow-1 cow2 bc4 bc5'],
  ['a character that is a wildcard in SQL', { VISUAL_ID: '_' }, 'he_3'],
  ["the owner's name", { OWNERS_NAME: 'hill' }, 'Cow-1'],
  ['tag colour', { EAR_TAG_COLOR_ID: 4 }, 'Cow-1'],
  ['one status', { STATUS: 3 }, 'sold'],
  ['statuses', { STATUS: [2, 3] }, 'sold dead'],
  ['types', { TYPE: [3, 5] }, 'he_3 bc4 bc5 dead'],
  ['steers', { TYPE: [5] }, 'castrated bull, steer', steers],
  ['calves', { TYPE: [3] }, 'castrated calf', steers],
  ['the sex of the young', { TYPE: [2, 3], SEX: [2] }, 'Cow-1 cow2 he_3 sold'],
  ['breeding status', { BREEDING_STATUS: [1, 3] }, 'Cow-1 cow2'],
  ['breeds', { BREED: [9, 10] }, 'he_3'],
  ['pastures', { PASTURE: [5, 6] }, 'cow2 bc4'],
  ['a group', { CATTLE_GROUPS: [7] }, 'cow2 he_3 bc4'],
  ['groups', { CATTLE_GROUPS: [3, 70] }, 'he_3 bc5'],
  ['causes of death', { DEATH_CAUSE: [12] }, 'dead'],
  ['ownership', { OWNERSHIP: 1 }, 'sold'],
  ['conception', { CONCEPTION_TYPE: [2] }, 'new'],
  ['supplier, among the deleted', { FINANCE_AGENT_ID: [8], DELETED_ANIMAL: 2 }, 'gone'],
  ['type, deleted or not', { TYPE: [2], DELETED_ANIMAL: 3 }, 'Cow-1 cow2 sold gone'],
  ['days of birth', { BIRTH_DATE: MARCH }, 'first last', dated],
  ['days of entry', { CREATED_AT: MARCH }, 'first last', dated],
  ['days of weaning', { WAENING_DATE: MARCH }, 'first', dated],
  ['days of the yearling weighing', { YEARLING_DATE: MARCH }, 'last', dated],
  ['days of death', { DEATH_DATE: MARCH }, 'last', dated],
  ['weaned', { WEANING_STATUS: 1 }, 'eve first after', dated],
  ['not weaned', { WEANING_STATUS: 2 }, 'last', dated],
  [
    'several filters at once',
    { VISUAL_ID: 'c', STATUS: [1], TYPE: [3], SEX: [1], PASTURE: [5, 6], CATTLE_GROUPS: [9, 17] },
    'bc4',
  ],
  ['type, with chosen animals', { TYPE: [5], SELECTED_ANIMALS: [8, 0, 1] }, 'Cow-1 gone dead'],
  ['tag, beside chosen animals', { VISUAL_ID: 'sold', SELECTED_ANIMALS: [1] }, 'sold Cow-1'],
])('the animal list is filtered by %s', async (_, filters, found, rows = herd) => {
  await insertAnimals(rows);
  const page = await phone.getHerdPage(filters);
  expect(page.map(({ visualId }) => visualId).join(' ')).toBe(found);
  expect(new Set(page.map(({ totalCount }) => totalCount))).toEqual(new Set([page.length]));
});

test('a filter by the local id of a list value finds animals once the value has a server id', async () => {
  await insertAnimals(herd);
  await phone.database.write((writer) =>
    writer.insert(enums).values([
      { id: 'angus', entityType: 'Breed', sv_id: 9 },
      { id: 'bloat', entityType: 'DeathCause', sv_id: 12 },
      { id: 'unsent', entityType: 'Breed' },
    ]),
  );
  const found = async (filters: Partial<AnimalFilters>) =>
    (await phone.getHerdPage(filters)).map(({ visualId }) => visualId);
  expect(await found({ BREED: ['angus'] })).toEqual(['he_3']);
  expect(await found({ DEATH_CAUSE: ['bloat', 3] })).toEqual(['dead']);
  expect(await found({ BREED: ['unsent'] })).toEqual([]);
});

test('a filter by a breed that was deleted and added again finds its earlier animals, too', async () => {
  await insertAnimals(herd);
  await phone.database.write((writer) =>
    writer.insert(enums).values([
      { id: 'deleted', entityType: 'Breed', name: 'Kiwi', sv_id: 9, isDelete: 1 },
      { id: 'added', entityType: 'Breed', name: 'Kiwi', sv_id: 20 },
    ]),
  );
  const found = await phone.getHerdPage({ BREED: [20] });
  expect(found.map(({ visualId }) => visualId)).toEqual(['he_3']);
});

test('each animal is on one page only, even if all were changed at the same time', async () => {
  await insertAnimals(
    Array.from({ length: 70 }, (_, at) => ({ visualId: `A${at % 9}`, updated_at: at > 3 ? 5 : 9 })),
  );
  const pages = await Promise.all([1, 2, 3, 4].map((page) => phone.getHerdPage({}, page)));
  expect(pages.map((page) => page.length)).toEqual([30, 30, 10, 0]);
  expect(new Set(pages.flat().map(({ id }) => id)).size).toBe(70);
  expect(pages[1]?.[0]?.totalCount).toBe(70);
});

test('all matching animals can be selected at once', async () => {
  await insertAnimals(
    Array.from({ length: 1200 }, (_, at) => ({ visualId: `A${at}`, animalTypeId: 1 + (at % 2) })),
  );
  const bulls = await phone.getAnimalsMatchingFilters({ TYPE: [1] });
  expect(bulls.map(({ sv_id }) => sv_id)).toEqual(bulls.map((_, at) => 2 * at + 1));
  expect(bulls).toHaveLength(600);
});

test('the animal list for an activity contains the latest activities and the pasture of each animal', async () => {
  await insertAnimals([
    { visualId: 'cow', pastureId: 5 },
    // The calving of this animal was recorded before the animal had a server id, so the calving
    // contains only the animal's local id.
    { visualId: 'heifer', id: 'heifer' },
    { visualId: 'unsent', id: 'unsent', sv_id: 0 },
  ]);
  const none = { activityDate: null, birthingEase: null, breedingMethod: null };
  await phone.database.write(async (writer) => {
    await writer.insert(pastures).values([{ sv_id: 5, name: 'Creek Meadow' }]);
    await writer.insert(enums).values([
      { entityType: 'BirthingEase', sv_id: 2, name: 'Hard' },
      { entityType: 'Breed', sv_id: 1, name: 'Angus' },
      { entityType: 'BirthingEase', sv_id: 1, name: 'Easy' },
    ]);
    await writer.insert(calvingActivity).values([
      { animalId: 1, animalLocalId: 'x', movementDate: march(3), birthingEaseId: 2 },
      { animalId: 1, movementDate: march(5), birthingEaseId: 1 },
      { animalId: 1, movementDate: march(4), birthingEaseId: 2 },
      { animalId: 0, animalLocalId: 'heifer', movementDate: march(6), birthingEaseId: 2 },
      { animalId: 2, animalLocalId: 'heifer', movementDate: march(2), birthingEaseId: 1 },
    ]);
    await writer.insert(breedingMovement).values([
      // The second breeding corrects the first one. It was entered a day later, and has an earlier hour.
      {
        animalId: 1,
        movementDate: march(1, 16),
        breedingMethod: 'IVF',
        activityCreatedOn: march(1),
      },
      { animalId: 1, movementDate: march(1, 8), breedingMethod: 'AI', activityCreatedOn: march(2) },
    ]);
  });
  const list = await phone.getHerdPage({ ACTIVITY_TABLE_NAME: 'calvingActivity' });
  expect(list).toMatchObject([
    {
      activityDate: march(5),
      birthingEase: 'Easy',
      breedingMethod: 'AI',
      breedingDate: march(1, 8),
      pregnancyDuration: null,
      pastureObj: { name: 'Creek Meadow' },
    },
    { ...none, activityDate: march(6), birthingEase: 'Hard' },
    none,
  ]);
});

test('the date of the current weight is the day of the latest weighing, weaning or yearling weighing', async () => {
  await insertAnimals([{ visualId: 'weaned' }, { visualId: 'weighed' }]);
  await phone.database.write(async (writer) => {
    await writer.insert(weightMeasurementActivity).values([
      { animalId: 1, movementDate: march(2) },
      { animalId: 2, movementDate: march(5) },
    ]);
    await writer.insert(weaningActivity).values({ animalId: 1, movementDate: march(3) });
    await writer.insert(yearlingActivity).values({ animalId: 2, movementDate: march(4) });
  });
  const list = await phone.getHerdPage({ ACTIVITY_TABLE_NAME: 'weightMeasurementAcitvity' });
  expect(list).toMatchObject([
    { activityDate: march(2), weightDate: march(3) },
    { activityDate: march(5), weightDate: march(5) },
  ]);
});

test('relatives are sorted by generation, and animals without a server id are not mixed up', async () => {
  const born = (visualId: string, damId = 0, sireId = 0): Row => ({ visualId, damId, sireId });
  await insertAnimals([
    born('self', 2, 3),
    born('dam', 4, 5),
    born('sire'),
    born('granddam'),
    born('grandsire'),
    born('calf', 1),
    // The sire of this calf is also its grandfather.
    born('inbred', 1, 3),
    born('grandcalf', 6),
    { visualId: 'unsent', id: 'unsent', sv_id: 0, damId: 1 },
    { visualId: 'stranger', sv_id: 0 },
  ]);
  const family = async (id: number | string) =>
    (await phone.getPedigreeData(id, 3)).map(
      ({ RelationType, level, visualId }) => `${RelationType} ${level ?? ''} ${visualId}`,
    );
  expect(await family(1)).toEqual([
    'Self  self',
    'Child 2 calf',
    'Child 2 inbred',
    'Child 2 unsent',
    'Parent 2 dam',
    'Parent 2 sire',
    'Child 3 grandcalf',
    'Parent 3 granddam',
    'Parent 3 grandsire',
  ]);
  expect(await family('unsent')).toEqual([
    'Self  unsent',
    'Parent 2 self',
    'Parent 3 dam',
    'Parent 3 sire',
  ]);
  expect(await family(0)).toEqual([]);
});

test('the dashboard shows the animals that are due for activities', async () => {
  const today = new Date().setHours(13);
  const tomorrow = new Date().setHours(25);
  await insertAnimals([
    { visualId: 'cow' },
    { visualId: 'calf' },
    { visualId: 'sold', animalStatusId: 3 },
    { visualId: 'unsent', sv_id: 0 },
    { visualId: 'no longer pregnant', breedStatusId: 1 },
  ]);
  const tasks = [
    { id: '1', dueDate: today, created_at: 1 },
    { id: '2', dueDate: today - 5, created_at: 2 },
    { id: '3', dueDate: tomorrow, created_at: 3 },
    { id: '4', dueDate: today, created_at: 4, isSystemGenerated: 0 },
    { id: '5', dueDate: today, created_at: 5, isDeleted: true },
    { id: '6', dueDate: today - 1e9, created_at: 6 },
  ];
  const plans: [task: string, entityId: number, taskTypeDesc: string, statusId?: number][] = [
    ['1', 1, '9'],
    ['2', 1, '9'],
    ['2', 2, '9', 5],
    ['6', 3, '9'],
    ['3', 2, '3'],
    ['4', 2, '3'],
    ['5', 2, '3'],
    ['1', 2, '3', 3],
    ['1', 0, '3'],
    ['1', 2, '0'],
    ['3', 1, '12'],
    ['3', 5, '12'],
  ];
  await phone.database.write(async (writer) => {
    await writer.insert(calendars).values(tasks.map((task) => ({ isSystemGenerated: 1, ...task })));
    await writer.insert(calendarEntity).values(
      plans.map(([calendar_id, entityId, taskTypeDesc, statusId = 1]) => ({
        calendar_id,
        entityId,
        taskTypeDesc,
        statusId,
        entityName: 'Cattle',
      })),
    );
    await writer.insert(breedingMovement).values({ animalId: 1, breedingMethod: 'AI' });
  });
  const { dispatch, getState } = phone.store;
  await dispatch(phone.getActivityTracker());
  await dispatch(phone.getActivityAlert());
  await dispatch(phone.getCalving());
  const { activityTracker, activityAlerts, calvingCows } = getState().animal;
  expect(
    activityTracker.map(({ count, animals }) => [count, ...animals.map((row) => row.visualId)]),
  ).toEqual([[2, 'cow', 'calf'], [0], [0], [0], [0], [0], [0], [0], [1, 'calf']]);
  expect(activityAlerts.map((row) => [row.visualId, row.taskTypeDesc])).toEqual([
    ['sold', 9],
    ['cow', 9],
  ]);
  expect(calvingCows).toMatchObject([
    { visualId: 'cow', dueDate: tomorrow, breedingMethod: 'AI', lastCalvingDate: null },
  ]);
});

test('the dashboard no longer asks for an activity that was recorded since it was planned, until the server answers with newer tasks', async () => {
  await insertAnimals([
    { visualId: 'done' },
    { visualId: 'refused last year' },
    { visualId: 'just sent' },
    { visualId: 'still needed' },
  ]);
  const plan = { dueDate: 200, created_at: 200, isSystemGenerated: 1 };
  await phone.database.write(async (writer) => {
    await writer.insert(calendars).values({ id: 'plan', ...plan });
    const links = ['12', '13'].flatMap((taskTypeDesc) =>
      [1, 2, 3, 4].map((entityId) => ({ calendar_id: 'plan', entityId, taskTypeDesc })),
    );
    await writer.insert(metaData).values({ table_name: 'calendars', last_modifed: 280 });
    await writer
      .insert(calendarEntity)
      .values(links.map((link) => ({ ...link, entityName: 'Cattle', statusId: 1 })));
    const recorded = [
      { animalId: 1, activityCreatedOn: 300 },
      { animalId: 2, activityCreatedOn: 100 },
      { animalId: 3, activityCreatedOn: 300, sv_id: 7 },
      { animalId: 4, activityCreatedOn: 260, sv_id: 8 },
    ];
    await writer.insert(calvingActivity).values(recorded);
    await writer.insert(yearlingActivity).values(recorded);
  });
  const { dispatch, getState } = phone.store;
  await dispatch(phone.getActivityAlert());
  await dispatch(phone.getCalving());
  const { activityAlerts, calvingCows } = getState().animal;
  const due: { visualId: string }[][] = [calvingCows, activityAlerts];
  expect(due.map((animals) => animals.map(({ visualId }) => visualId).sort())).toEqual([
    ['refused last year', 'still needed'],
    ['refused last year', 'still needed'],
  ]);
});

test('the animals of records are found, also without a server id', async () => {
  await insertAnimals([{ visualId: 'cow' }, { id: 'calf', sv_id: 0 }, { id: 'other', sv_id: 0 }]);
  const found = await phone.getAllAnimalsId([
    { animalId: 0, animalLocalId: 'other' },
    { animalId: 1, animalLocalId: '' },
    { animalId: 0, animalLocalId: 'gone' },
  ]);
  expect(found).toMatchObject([{ id: 'other' }, { visualId: 'cow' }, undefined]);
});
