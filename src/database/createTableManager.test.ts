import { eq } from 'drizzle-orm';
import { createTableManager } from './createTableManager';
import { database, type Writer } from './database';
import { weaningActivity } from './tables/activityTables';
import { animal } from './tables/animalsAndRanch';
import { entityType } from './tables/tasks';

const animals = createTableManager(animal);
const weanings = createTableManager(weaningActivity);

beforeEach(async () => {
  await database.open();
  await database.clear();
});

const stored = (rows: Parameters<typeof animals.insert>[1]) =>
  database.write((writer) => animals.insert(writer, rows));

test('a row is read as it was written, with defaults in omitted columns', async () => {
  const [written] = await stored([{ visualId: 'A-104', multiGroupIds: [3, 12], birthDate: 5 }]);
  expect(await animals.all()).toEqual([written]);
  expect(written).toMatchObject({ weight: 0, eid: '', isDeleted: false, media: null, sv_id: 0 });
  const [raw] = await database.records('SELECT multiGroupIds, isDeleted FROM animal');
  expect(raw).toEqual({ multiGroupIds: '[3,12]', isDeleted: 0 });
});

test('rows with different columns can be inserted together', async () => {
  const rows = [{ visualId: 'A' }, { weight: 7 }, { weight: 8, visualId: 'B' }];
  await database.write((writer) => animals.insertOnly(writer, rows));
  expect(await animals.all()).toMatchObject([
    { visualId: 'A', weight: 0 },
    { visualId: '', weight: 7 },
    { visualId: 'B', weight: 8 },
  ]);
});

test('a value of the wrong type is stored as the empty value', async () => {
  const wrong = { weight: Number.NaN, visualId: 7, birthDate: 'no date', multiGroupIds: 'none' };
  await stored([wrong as never]);
  expect((await animals.all())[0]).toMatchObject({
    weight: 0,
    visualId: '',
    birthDate: null,
    multiGroupIds: [],
  });
});

test('ids in a number list are stored as numbers, even if they were text', async () => {
  await stored([{ multiGroupIds: ['3', 12, 'none'] } as never]);
  expect(await database.records('SELECT multiGroupIds FROM animal')).toEqual([
    { multiGroupIds: '[3,12]' },
  ]);
});

test('a failed write is rolled back and does not block the next one', async () => {
  const failing = database.write(async (writer) => {
    await animals.insert(writer, [{ visualId: 'lost' }]);
    throw new Error('no battery');
  });
  const next = stored([{ visualId: 'kept' }]);
  await expect(failing).rejects.toThrow('no battery');
  await next;
  expect((await animals.all()).map((row) => row.visualId)).toEqual(['kept']);
});

test('a write includes statements that were not awaited, and rejects statements after its end', async () => {
  let late: Writer | undefined;
  await database.write(async (writer) => {
    late = writer;
    void animals.insert(writer, [{ visualId: 'A' }]);
    void animals.insert(writer, [{ visualId: 'B' }]);
  });
  await expect(animals.insert(late as Writer, [{ visualId: 'C' }])).rejects.toThrow('ended');
  expect((await animals.all()).map((row) => row.visualId).sort()).toEqual(['A', 'B']);
});

test('pulled records update existing rows, add new ones and keep the order of rows', async () => {
  await stored([
    { sv_id: 2, visualId: 'B', notes: 'from here', eid: '982' },
    { sv_id: 0, visualId: 'calf' },
    { sv_id: 1, visualId: 'A' },
  ]);
  await database.write((writer) =>
    animals.storePulled(writer, [
      { sv_id: 1, visualId: 'A2', eid: '' },
      { sv_id: 3, visualId: 'C', eid: '' },
      { sv_id: 2, visualId: 'B2', eid: '' },
      { sv_id: 3, visualId: 'C2', eid: '' },
    ]),
  );
  expect((await animals.all()).map(({ visualId, notes, eid }) => [visualId, notes, eid])).toEqual([
    ['B2', 'from here', ''],
    ['calf', null, ''],
    ['A2', null, ''],
    ['C2', null, ''],
  ]);
});

test('records without a server id do not affect pending rows', async () => {
  const pendingRows = await stored([{ visualId: 'calf' }, { visualId: 'its twin' }]);
  await database.write(async (writer) => {
    await animals.storePulled(writer, [{ sv_id: 0, visualId: 'nobody' }]);
    await animals.storeServerIds(writer, [{ id: pendingRows[0]?.id as string, sv_id: 0 }]);
    expect(await animals.localIdsByServerId(writer, [0])).toEqual(new Map());
  });
  expect(await animals.all()).toEqual(pendingRows);
});

test('records without a server id can be identified by another column', async () => {
  const kinds = createTableManager(entityType, { key: ['key'] });
  for (const icon of ['old', 'new']) {
    const pulled = [{ key: 'Cattle', icon }, { key: icon }];
    await database.write((writer) => kinds.storePulled(writer, pulled));
  }
  expect((await kinds.all()).map(({ key, icon }) => [key, icon])).toEqual([
    ['Cattle', 'new'],
    ['old', ''],
    ['new', ''],
  ]);
});

test('a pull does not overwrite a row with a pending change', async () => {
  const withPendingChange = createTableManager(animal, {
    pendingChange: eq(animal.isDeleted, true),
  });
  await stored([{ sv_id: 1, visualId: 'A', isDeleted: true }]);
  await database.write((writer) =>
    withPendingChange.storePulled(writer, [{ sv_id: 1, visualId: 'B' }]),
  );
  expect((await animals.all())[0]?.visualId).toBe('A');
});

test('`updateEach` can update more rows than a statement can have parameters', async () => {
  const rows = await database.write((writer) =>
    weanings.insert(
      writer,
      Array.from({ length: 12_000 }, (_, at) => ({ weight: String(at) })),
    ),
  );
  await database.write((writer) =>
    weanings.updateEach(
      writer,
      rows.map(({ id }, at) => ({ id, sv_id: at + 1, activityBatchId: 9 })),
    ),
  );
  const after = await weanings.all();
  expect(after.every((row, at) => row.sv_id === at + 1 && row.weight === String(at))).toBe(true);
  expect(await weanings.pending()).toEqual([]);
});
