import { database } from '@/database/database';
import { batches } from '@/database/tables/activities';
import { animal, pastures, workers } from '@/database/tables/register';
import { store } from '@/store/store';
import { getDashboardLatestActivities } from './actions';
import { getActivityDetail } from './history';
import { pastureMaintenance } from './kinds/pastureMaintenance';
import { promoteToCow } from './kinds/promotions';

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
const known = { id: 9, animalLocalId: 'rknown' };
const fresh = { id: 0, animalLocalId: 'rnew' };
const removed = { id: 0, animalLocalId: 'rremoved' };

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

test('the dashboard lists the seven newest batches of all kinds, each with its details', async () => {
  for (const minute of [3, 1, 2, 4, 5, 6]) {
    await promoteToCow.add({ ...save(minute), movementDate: 1000, animals: [known] });
  }
  const animals = [known, fresh, removed];
  const saved = await store.dispatch(
    promoteToCow.save({ ...save(8), movementDate: 1000, animals }),
  );
  expect(store.getState().activity).toMatchObject({ activityLoader: false, activities: saved });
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

test('a batch that was sent is found by the name that the back end gave it', async () => {
  const [row] = await promoteToCow.add({ ...save(1), movementDate: 1000, animals: [known] });
  await database.write(async (writer) => {
    await writer.update(batches).set({ sv_id: 70 });
    await promoteToCow.manager.patchEach(writer, [
      { id: row?.id ?? '', sv_id: 80, activityBatchId: 70 },
    ]);
  });
  const [card] = await latest();
  expect(card).toMatchObject({ batchId: 70, notes: 'note 1', userName: 'Ana Ruiz' });
  expect(card && (await getActivityDetail(card))).toMatchObject([{ sv_id: 80, visualId: 'A-9' }]);
});
