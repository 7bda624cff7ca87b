import { eq, inArray } from 'drizzle-orm';
import { animal } from '@/database/tables/animalsAndRanch';
import { enums } from '@/database/tables/listsAndForms';
import type { Animal } from '@/store/recordTypes';
import { createSignedInClient } from '../../../../backend/apiClientForTests';
import { type Backend, startBackend } from '../../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../../tests/helpers/phone';

const DONE = '2026-07-01T16:30:00.000Z';
/** Local ids of test records that have no server id until a test sets it. */
const VALUE = 'rvalue';
const CALF = 'rcalf';
const NEWBORN = 'rnewborn';

let backend: Backend;
let phone: Phone;
let cows: Animal[];

beforeAll(async () => {
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
  cows = (await phone.AnimalManager.all()).slice(0, 3);
});
afterAll(() => backend.close());

const done = (animals: { id: string; sv_id: number }[] = cows) => ({
  userId: 1,
  activityType: 'Kind',
  activityDate: DONE,
  activityCreatedOn: DONE,
  movementDate: DONE,
  notes: '',
  animals: animals.map(({ id, sv_id }) => ({ id: sv_id, animalLocalId: id })),
});

/**
 * Returns the requests for saving activities that were sent after the request with the number
 * `after`.
 */
const sentSince = (after: number) =>
  backend.requests(after).filter(({ path }) => path.startsWith('/activities/'));
const lastRequest = () => backend.requests().at(-1)?.number ?? 0;

const move = { pastureId: 2, pastureName: 'Far', contactId: '' as const, contactName: '' };
const paid = { priceUnitId: 5, financeAgentId: 0, financeAgentLocalId: VALUE };

const pendingReferences = {
  'an animal': {
    kind: 'promoteToCow',
    add: () => phone.syncedActivityKindsByName.promoteToCow.add(done([{ id: CALF, sv_id: 0 }])),
    body: { animals: [7] },
    row: {},
  },
  'a calf': {
    kind: 'calving',
    add: () =>
      phone.syncedActivityKindsByName.calving.add({
        ...done(cows.slice(0, 1)),
        calvingDate: DONE,
        calves: [{ id: NEWBORN, VISUAL_ID: 'C-1' }],
      }),
    body: { calveIDs: [7] },
    row: { calves: `[{"id":"${NEWBORN}","sv_id":7,"visualId":"C-1"}]` },
  },
  'a purpose': {
    kind: 'pastureMovement',
    add: () =>
      phone.syncedActivityKindsByName.pastureMovement.add({
        ...done(),
        ...move,
        purposeId: VALUE,
        purposeName: 'New',
      }),
    body: { activityPurposeId: 3 },
    row: { activityPurposeId: '3' },
  },
  'a cause of death': {
    kind: 'deadAnimal',
    add: () =>
      phone.syncedActivityKindsByName.deadAnimal.add({
        ...done(),
        causeOfDeathId: VALUE,
        causeOfDeath: 'New',
      }),
    body: { causeOfDeathId: '3' },
    row: { causeOfDeathId: '3' },
  },
  'a buyer': {
    kind: 'sale',
    add: () =>
      phone.syncedActivityKindsByName.sale.add({
        ...done(),
        ...paid,
        animals: done().animals.map((cow) => ({ ...cow, date: DONE, salePrice: '5' })),
      }),
    body: { animals: expect.arrayContaining([expect.objectContaining({ financeAgentId: 3 })]) },
    row: { financeAgentId: 3 },
  },
  'a value chosen in a form': {
    kind: 'recordHeat',
    add: () =>
      phone.syncedActivityKindsByName.recordHeat.add({
        ...done(),
        formDataKey: 'RecordHeatActivityForm',
        activityFormData: [{ dataKey: 'ActivityBehaviorsIndicatingHeat', dataValues: [1, VALUE] }],
      }),
    body: {
      data: expect.arrayContaining([
        { dataKey: 'ActivityBehaviorsIndicatingHeat', dataValues: [1, 3] },
      ]),
    },
    row: {
      activityFormData: [{ dataKey: 'ActivityBehaviorsIndicatingHeat', dataValues: [1, 3] }],
    },
  },
} as const;

test.each(Object.entries(pendingReferences))(
  'an activity that refers to %s is sent after this record has a server id',
  async (_, { kind: name, add, body, row }) => {
    const kind = phone.syncedActivityKindsByName[name];
    await phone.database.write(async (writer) => {
      await writer.insert(enums).values({ id: VALUE });
      await phone.AnimalManager.insert(writer, [{ id: CALF }]);
    });
    const [first] = await add();
    const before = lastRequest();
    expect(await kind.push()).toBe(false);
    expect(sentSince(before)).toEqual([]);

    await phone.database.write(async (writer) => {
      await writer.update(enums).set({ sv_id: 3 });
      await phone.AnimalManager.updateWhere(writer, inArray(animal.id, [CALF, NEWBORN]), {
        sv_id: 7,
      });
    });
    expect(await kind.push()).toBe(true);
    expect(sentSince(before)).toMatchObject([{ body }]);
    expect(await kind.manager.byLocalId(first?.id ?? '')).toMatchObject(row);
    await phone.database.write(async (writer) => {
      await writer.delete(enums);
      await writer.delete(animal).where(inArray(animal.id, [CALF, NEWBORN]));
    });
  },
);

test('an animal that got its server id while the form was open is stored with this id', async () => {
  const [calf] = await phone.database.write((writer) =>
    phone.AnimalManager.insert(writer, [{ visualId: 'late' }]),
  );
  const chosen = [{ id: calf?.id ?? '', sv_id: 0 }];
  await phone.database.write((writer) =>
    phone.AnimalManager.updateEach(writer, [{ id: calf?.id ?? '', sv_id: 7 }]),
  );
  const rows = await phone.syncedActivityKindsByName.recordHeat.add({
    ...done(chosen),
    formDataKey: 'RecordHeatActivityForm',
    activityFormData: [],
  });
  expect(rows).toMatchObject([{ animalId: 7, animalLocalId: calf?.id }]);
  await phone.database.write(async (writer) => {
    const { table } = phone.AnimalManager;
    await writer.delete(table).where(eq(table.id, calf?.id ?? ''));
    await writer.delete(phone.syncedActivityKindsByName.recordHeat.manager.table);
  });
});

const WEANING = '/activities/weaning';
const weaned = () => ({
  ...done(),
  animals: done().animals.map((cow) => ({ ...cow, date: DONE, weight: '500' })),
});
const answer = (...ids: number[]) => ({
  statusCode: 200,
  success: true,
  message: '',
  errors: [],
  result: ids.length
    ? {
        batchId: 90_000,
        batchName: 'B',
        activites: ids.map((id) => ({ id, activityBatchId: 90_000 })),
      }
    : null,
});

test('rows that are missing in a response are sent again', async () => {
  const { weaning } = phone.syncedActivityKindsByName;
  const rows = await weaning.add(weaned());
  const ids = async () =>
    (await weaning.manager.byLocalIds(rows.map(({ id }) => id))).map(({ sv_id }) => sv_id);
  const before = lastRequest();
  // The simulated server's three responses contain none, one and all of the three activities.
  backend.faults(
    [answer(), answer(90_001), answer(90_001, 90_002, 90_003)].map((body) => ({
      path: WEANING,
      times: 1,
      body,
    })),
  );
  expect(await weaning.push()).toBeInstanceOf(Error);
  expect(await ids()).toEqual([0, 0, 0]);
  expect(await weaning.push()).toBeInstanceOf(Error);
  expect(await ids()).toEqual([90_001, 0, 0]);
  expect(await weaning.push()).toBe(true);
  expect(await ids()).toEqual([90_001, 90_002, 90_003]);
  expect(
    sentSince(before).map(({ body }) => (body as { animals: unknown[] }).animals.length),
  ).toEqual([3, 3, 2]);
});

test('a rejected activity does not stop the others', async () => {
  const { weaning } = phone.syncedActivityKindsByName;
  const [refused] = await weaning.add(weaned());
  const [taken] = await weaning.add(weaned());
  backend.faults([
    { path: WEANING, times: 1, body: { ...answer(), statusCode: 400, success: false } },
  ]);
  expect(await weaning.push()).toBe(false);
  expect((await weaning.unsent()).map(({ activityBatch }) => activityBatch)).toEqual(
    Array(3).fill(refused?.activityBatch),
  );
  expect((await weaning.manager.byLocalId(taken?.id ?? ''))?.sv_id).toBeGreaterThan(0);
  expect(await weaning.push()).toBe(true);
});

test('a movement to a deleted pasture is reported as rejected and does not stop the others', async () => {
  const { pastureMovement } = phone.syncedActivityKindsByName;
  const other = await createSignedInClient(backend);
  const deletedPasture = (
    await other.post('/common/pastures/add', { name: 'Gone', description: '' })
  ).result;
  await other.post('/common/pastures/remove', {
    id: deletedPasture.id,
    pastureId: deletedPasture.id,
  });
  const herd = await phone.AnimalManager.where(eq(animal.animalStatusId, 1));
  const moved = (cow: Animal | undefined, pastureId: number) =>
    pastureMovement.add({
      ...done(cow && [cow]),
      ...move,
      movementDate: new Date().toISOString(),
      activityCreatedOn: new Date(),
      pastureId,
      purposeId: '',
      purposeName: '',
    });
  const [refused] = await moved(herd[0], deletedPasture.id);
  await moved(herd[1], 2);
  expect(await pastureMovement.push()).toBe(false);
  expect((await pastureMovement.unsent()).map(({ id }) => id)).toEqual([refused?.id]);
  const rejectedRecords = () => Object.values(phone.store.getState().sync.refused).flat();
  const [what, which] = ['PASTURE_MOVEMENT_ACTIVITY', [herd[0]?.visualId]];
  expect(rejectedRecords()).toEqual([{ what, which, why: '"Gone" has been deleted.' }]);
  // The simulated server accepts the movement as soon as the cow is moved to a pasture that exists.
  await moved(herd[0], 2);
  await sync(phone);
  expect(await pastureMovement.unsent()).toEqual([]);
  expect(rejectedRecords()).toEqual([]);
});

test('a rejected activity of a type that only the server knows is reported under its own name', async () => {
  const { treatment } = phone.syncedActivityKindsByName;
  const [row] = await treatment.add({
    ...done(cows.slice(0, 1)),
    activityTypeId: 33,
    activityType: 'HOOF_TRIMMING',
    formDataKey: 'HoofTrimmingActivityForm',
    activityFormData: [{ dataKey: 'RemovedField', dataValue: 'x' }],
  });
  expect(await treatment.push()).toBe(false);
  expect(phone.store.getState().sync.refused.treatment).toMatchObject([{ what: 'HOOF_TRIMMING' }]);
  await phone.database.write((writer) =>
    writer.delete(treatment.manager.table).where(eq(treatment.manager.table.id, row?.id ?? '')),
  );
});

test('an activity that was pulled after a lost response is stored once after the next push', async () => {
  const { weaning } = phone.syncedActivityKindsByName;
  const count = async () => [
    (await weaning.manager.all()).length,
    (await phone.BatchManager.all()).length,
  ];
  const [rows = 0, batches = 0] = await count();
  const [row] = await weaning.add(weaned());
  backend.faults([{ path: WEANING, times: 2, drop: 'answer' }]);
  await sync(phone);
  expect(await count()).toEqual([rows + 6, batches + 2]);
  // Some servers use the id from the request as the name of the batch.
  const pulled = (await weaning.manager.all()).slice(-3).map(({ id }) => id);
  await phone.database.write((writer) =>
    weaning.manager.updateWhere(writer, inArray(weaning.manager.table.id, pulled), {
      activityBatch: row?.activityBatch,
    }),
  );
  expect(await weaning.push()).toBe(true);
  expect(await count()).toEqual([rows + 3, batches + 1]);
});

test('pending rows get the server id of a list value before it is deleted', async () => {
  const { deadAnimal } = phone.syncedActivityKindsByName;
  await phone.database.write((writer) => writer.insert(enums).values({ id: VALUE }));
  await pendingReferences['a cause of death'].add();
  await phone.database.write(async (writer) => {
    await phone.replaceListValueId(writer, VALUE, 4);
    await writer.delete(enums);
  });
  expect(await deadAnimal.unsent()).toMatchObject(
    Array(3).fill({ causeOfDeathId: '4', causeOfDeath: 'New' }),
  );
});

test('a weight of an earlier day does not replace a later one', async () => {
  const { weightMeasurement } = phone.syncedActivityKindsByName;
  const cow = cows[0]?.id ?? '';
  const weigh = async (date: string, weight: string) => {
    const [animal] = done().animals;
    if (animal) await weightMeasurement.add({ ...done(), animals: [{ ...animal, date, weight }] });
    await sync(phone);
    return (await phone.AnimalManager.byLocalId(cow))?.weight;
  };
  expect(await weigh('2026-12-02T10:00:00.000Z', '610')).toBe(610);
  expect(await weigh('2026-12-01T10:00:00.000Z', '600')).toBe(610);
});
