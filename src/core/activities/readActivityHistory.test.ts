import { database } from '@/database/database';
import { batches } from '@/database/tables/activityBatches';
import { animal, pastures, workers } from '@/database/tables/animalsAndRanch';
import { store } from '@/store/store';
import { formatDate_MMM_YY } from '@/utils/formatDates';
import { getDashboardLatestActivities } from '../dashboard/reloadDashboardFromDatabase';
import { getActivityDetail } from './activityRowsWithAnimalOrPasture';
import { pastureMaintenance } from './kinds/pastureMaintenance';
import { promoteToCow } from './kinds/promotionToBullOrCow';
import { weightMeasurement } from './kinds/weighings';
import {
  getActivitiesOfAnimal,
  getActivityHistoryPage,
  getBreedingsOfAnimal,
  getMonthsWithActivities,
  getNameOfRecordingUser,
  hasAnyActivity,
} from './readActivityHistory';

beforeEach(async () => {
  await database.open();
  await database.clear();
  await database.write(async (writer) => {
    await writer.insert(workers).values({ sv_id: 5, fullName: 'Ana Ruiz' });
    await writer
      .insert(pastures)
      .values([4, 6].map((sv_id) => ({ sv_id, name: `Field ${sv_id}` })));
    await writer.insert(animal).values([
      { id: 'rknown', sv_id: 9, visualId: 'A-9' },
      { id: 'rnew', visualId: 'A-10' },
    ]);
  });
});

const save = (minute: number) => ({
  userId: 5,
  activityType: 'Kind',
  activityDate: 1000,
  activityCreatedOn: minute * 60_000,
  notes: `note ${minute}`,
});
const sentAnimal = { id: 9, animalLocalId: 'rknown' };
const newAnimal = { id: 0, animalLocalId: 'rnew' };
const deletedAnimal = { id: 0, animalLocalId: 'rremoved' };

const maintain = (minute: number, ...fields: number[]) =>
  pastureMaintenance.add({
    ...save(minute),
    pastures: fields,
    maintenanceTypeId: 1,
    maintenanceStartDate: 1000,
    maintenanceEndDate: 1000,
    paymentDate: 1000,
    maintenanceCost: 0,
    priceUnitId: 5,
    financeAgentId: 0,
    financeAgentLocalId: '',
    activityContactId: 5,
  });

const latest = () => store.dispatch(getDashboardLatestActivities());

test('the dashboard lists the seven newest activities of all kinds, each with its animals or pastures', async () => {
  for (const minute of [3, 1, 2, 4, 5, 6]) {
    await promoteToCow.add({ ...save(minute), movementDate: 1000, animals: [sentAnimal] });
  }
  const animals = [sentAnimal, newAnimal, deletedAnimal];
  await store.dispatch(promoteToCow.save({ ...save(8), movementDate: 1000, animals }));
  await maintain(7, 4, 6);

  const cards = await latest();
  expect(store.getState().activity.latestActivities).toEqual(cards);
  expect(cards.map(({ notes, counts }) => [notes, counts])).toEqual([
    ['note 8', 3],
    ['note 7', 2],
    ...[6, 5, 4, 3, 2].map((minute) => [`note ${minute}`, 1]),
  ]);
  const [promotion, maintenance] = cards as [(typeof cards)[0], (typeof cards)[0]];
  expect(promotion).toMatchObject({
    TableName: 'promoteToCow',
    batchId: 0,
    activityTypeId: 17,
    userName: 'Ana Ruiz',
    activityDate: 1000,
  });
  expect(await getActivityDetail(promotion)).toMatchObject([
    { animalLocalId: 'rknown', visualId: 'A-9' },
    { animalLocalId: 'rnew', visualId: 'A-10' },
  ]);
  expect(await getActivityDetail(maintenance)).toMatchObject([
    { pastureName: 'Field 4' },
    { pastureName: 'Field 6' },
  ]);
  expect(await getActivityDetail({ ...promotion, TableName: 'animal' })).toEqual([]);
});

test('the rows of an activity that was sent are found by the batch’s server id', async () => {
  const [row] = await promoteToCow.add({ ...save(1), movementDate: 1000, animals: [sentAnimal] });
  await database.write(async (writer) => {
    await writer.update(batches).set({ sv_id: 70 });
    await promoteToCow.manager.updateEach(writer, [
      { id: row?.id ?? '', sv_id: 80, activityBatchId: 70 },
    ]);
  });
  const [card] = await latest();
  expect(card).toMatchObject({ batchId: 70, notes: 'note 1', userName: 'Ana Ruiz' });
  expect(card && (await getActivityDetail(card))).toMatchObject([{ sv_id: 80, visualId: 'A-9' }]);
});

test('the history counts an activity with several animals once, by month', async () => {
  expect(await getMonthsWithActivities()).toEqual([]);
  const weigh = (date: string, ...weights: number[]) =>
    weightMeasurement.add({
      ...save(1),
      activityDate: new Date(date),
      animals: weights.map((weight) => ({ ...sentAnimal, date, weight: String(weight) })),
    });
  await weigh('2024-03-03T12:00', 250, 251, 252);
  await weigh('2024-02-29T23:59:59', 300);
  await weigh('2024-03-15T12:00', 400, 410);
  await database.write(async (writer) => {
    await weightMeasurement.manager.insertOnly(writer, [
      { sv_id: 80, activityBatchId: 70, activityBatch: 'other local id', weight: '512.5' },
    ]);
    await writer.insert(batches).values([
      { sv_id: 70, userId: 5, activityTypeId: 3, activityDate: Date.parse('2024-01-01T00:00') },
      // Test data: a batch (one save of an activity form) whose activity rows were not pulled yet.
      { sv_id: 71, userId: 5, activityTypeId: 3, activityDate: Date.parse('2024-01-02T00:00') },
    ]);
  });

  const months = await getMonthsWithActivities();
  expect(months.map(({ start, count }) => [formatDate_MMM_YY(start), count])).toEqual([
    ['March 2024', 2],
    ['February 2024', 1],
    ['January 2024', 2],
  ]);
  const pages = await Promise.all(months.map((month) => getActivityHistoryPage(month)));
  for (let n = 0; n < 31; n++) await weigh('2023-05-05T12:00', 100 + n);
  const [may] = (await getMonthsWithActivities()).slice(-1);
  const both = await Promise.all([1, 2].map((page) => getActivityHistoryPage(may as never, page)));
  expect(both.flat()).toHaveLength(may?.count ?? 0);
  expect(
    pages.map((page) => page.map(({ counts, total, userName }) => [counts, total, userName])),
  ).toEqual([
    [
      [2, 810, 'Ana Ruiz'],
      [3, 753, 'Ana Ruiz'],
    ],
    [[1, 300, 'Ana Ruiz']],
    [[1, 512.5, 'Ana Ruiz']],
  ]);
  const [entry] = pages[0] ?? [];
  expect(entry && (await getActivityDetail(entry))).toMatchObject([
    { weight: '400', visualId: 'A-9' },
    { weight: '410', visualId: 'A-9' },
  ]);
});

test('the activities of an animal are found with and without a server id', async () => {
  expect(await hasAnyActivity()).toBe(false);
  const promote = (day: number, minute: number, ...animals: (typeof sentAnimal)[]) =>
    promoteToCow.add({ ...save(minute), movementDate: day, animals });
  await promote(1, 1, sentAnimal, newAnimal);
  await promote(3, 2, deletedAnimal);
  await promote(2, 3, newAnimal);
  await promote(2, 4, newAnimal);
  expect(await hasAnyActivity()).toBe(true);

  const activities = await getActivitiesOfAnimal({ id: 'rnew', sv_id: 0 });
  expect(activities.map(({ notes }) => notes)).toEqual(['note 4', 'note 3', 'note 1']);
  expect(activities[0] && (await getNameOfRecordingUser(activities[0]))).toBe('Ana Ruiz');
  expect(await getActivitiesOfAnimal({ id: 'rknown', sv_id: 9 })).toHaveLength(1);
  expect(await getBreedingsOfAnimal({ id: 'rknown', sv_id: 9 })).toEqual([]);
});
