/*
 * Checks over HTTP that a client which has already pulled data gets later changes, and that
 * repeated requests and restarts neither duplicate nor lose records. One backend serves the file
 * and is emptied before each test, so tests can refer to the first record of a kind as id 1. A
 * watermark from the server's response, from a record or from the clock is sent back as
 * `ModifiedOn` or `lastSyncedAt`, and the answer must contain what changed after it. Tests about
 * restarts start backends of their own on a temporary data file and close each one before the next
 * opens that file.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import {
  type ApiClient,
  createActivityBody,
  createApiClient,
  createNewCalfBody,
  createSignedInClient,
  DEMO_OWNER_LOGIN,
} from './apiClientForTests';
import { type Backend, startBackend } from './server';

let backend: Backend;
let owner: ApiClient;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
// The client is created after the reset, so each test signs in to the emptied ranch instead of
// reusing an earlier session.
beforeEach(async () => {
  backend.reset('empty');
  owner = await createSignedInClient(backend);
});

/**
 * Returns the `result` of the response without checking `success`, so a rejected request shows up
 * only in later expectations. The paging test relies on the key also becoming the animal's
 * `visualId`.
 */
const addAnimal = async (idempotencyKey: string) =>
  (await owner.post('/animals/add', createNewCalfBody(idempotencyKey))).result;
/**
 * The date of the weighing is fixed, so two weighings differ in their key, not in their date. Sync
 * must therefore go by the time of saving: "second" counts as a later change although it has the
 * same date as "first".
 */
const weigh = (idempotencyKey: string, animalId: number) =>
  owner.post(
    '/activities/weight-measurement',
    createActivityBody(idempotencyKey, {
      animals: [{ animalId, date: '2026-03-10T17:00:00.000Z', weight: '300' }],
      activityPerformDate: '2026-03-10T17:00:00.000Z',
    }),
  );
/**
 * Takes a watermark for each table name and returns the names of the tables that have changed
 * since then.
 */
const findChangedTables = async (tables: Record<string, string>) => {
  const offlineSyncUpdates = Object.entries(tables).map(([tableName, lastSyncedAt]) => ({
    tableName,
    lastSyncedAt,
  }));
  return (await owner.post('/common/offline-sync-check', { offlineSyncUpdates })).result;
};

test('a request with the watermark of an earlier response returns only later changes', async () => {
  const { id } = await addAnimal('A1');
  await weigh('first', id);
  const all = await owner.get('/common/Batch-Activiy');
  expect(all.result).toHaveLength(1);
  // The watermark comes from the server's response rather than from the test's clock, as it does
  // on a phone.
  const since = all.currentUtcDateTime ?? '';
  const changed = async () => (await owner.get(`/common/Batch-Activiy?ModifiedOn=${since}`)).result;
  expect(await changed()).toEqual([]);
  expect(await findChangedTables({ batches: since, animal: since })).toEqual([]);
  await weigh('second', id);
  expect(await changed()).toHaveLength(1);
  // `Breed` stands for a table without changes. `animal` would not do here, because a weighing
  // also changes the animal, as the paging test shows.
  expect(await findChangedTables({ batches: since, Breed: since })).toEqual(['batches']);
});

/**
 * Pages start at 1 and hold two records, the one with the oldest change first. The default for
 * `since` lies before all records, so it returns the whole list.
 */
const page = async (number: number, since = '1970-01-01T00:00:00Z') => {
  const query = `SortBy=modifiedOn&SortDirection=0&PerPage=2&PageNo=${number}`;
  const { result } = await owner.get(`/animals?${query}&ModifiedOn=${since}`);
  return result.animals as { visualId: string; modifiedOn: string; isDeleted: boolean }[];
};
const tags = async (number: number, since?: string) =>
  (await page(number, since)).map(({ visualId }) => visualId);

test('a record that changes between two pages moves to the end of the list', async () => {
  for (const name of ['A1', 'A2', 'A3', 'A4', 'A5']) await addAnimal(name);
  expect(await tags(1)).toEqual(['A1', 'A2']);
  // Before this the pages are A1 A2, A3 A4 and A5. The weighing gives A1 the latest timestamp,
  // which makes them A2 A3, A4 A5 and A1, so page 2 starts with A4.
  await weigh('between', 1);
  expect(await tags(2)).toEqual(['A4', 'A5']);
  expect(await tags(3)).toEqual(['A1']);
});

test('all records of a bulk change have the same timestamp', async () => {
  const herd = [await addAnimal('A1'), await addAnimal('A2'), await addAnimal('A3')];
  await owner.post('/common/pastures/add', { name: 'N', description: '' });
  await owner.post(
    '/animals/bulkUpdate',
    herd.map(({ id }) => ({ id, pastureId: 1 })),
  );
  // Three animals at two per page fill page 1 and leave one for page 2.
  const timestamps = [...(await page(1)), ...(await page(2))].map(({ modifiedOn }) => modifiedOn);
  expect(timestamps).toHaveLength(3);
  expect(new Set(timestamps).size).toBe(1);
  // The comparison with the watermark is strict: records with exactly this timestamp are left out.
  // If the bulk change gave its records different timestamps, the later ones would appear here.
  expect(await tags(1, timestamps[0])).toEqual([]);
});

test('deleted records are returned with `isDeleted`', async () => {
  await addAnimal('A1');
  const namedRecord = { name: 'N', description: '' };
  await owner.post('/common/pastures/add', namedRecord);
  await owner.post('/common/cattle-groups/add', namedRecord);
  // This watermark must be read after the records are added and before they are removed, so that
  // the removal is the only change after it.
  const since = (await owner.get('/common/pastures')).currentUtcDateTime ?? '';
  await owner.post('/animals/remove', 1);
  await owner.post('/common/pastures/remove', { id: 1, pastureId: 1 });
  await owner.post('/common/cattle-groups/remove', { id: 1, groupId: 1 });
  // `toMatchObject` also compares the length of arrays, so each list must contain exactly one
  // record.
  const deleted = [{ id: 1, isDeleted: true }];
  expect(await page(1, since)).toMatchObject(deleted);
  for (const list of ['pastures', 'cattle-groups']) {
    expect((await owner.get(`/common/${list}?ModifiedOn=${since}`)).result).toMatchObject(deleted);
  }
  // The table names are spelled as the sync check expects them, including "pasturess". The answer
  // must repeat them in the order of the request.
  const watermarks = { animal: since, pasturess: since, cattlegroups: since };
  expect(await findChangedTables(watermarks)).toEqual(Object.keys(watermarks));
});

test('a repeated request with the same idempotency key adds no second record', async () => {
  const first = await owner.post('/animals/add', createNewCalfBody('local-1'));
  const again = await owner.post('/animals/add', createNewCalfBody('local-1'));
  expect(again).toMatchObject({ frontendBatchId: 'local-1', result: { id: first.result.id } });
  // The same key with the same `visualId` updates the animal, whereas the same key with another
  // `visualId` is rejected below.
  const renamed = createNewCalfBody('local-1', { name: 'Bella' });
  expect((await owner.post('/animals/add', renamed)).result).toMatchObject({ name: 'Bella' });
  const otherAnimal = { ...createNewCalfBody('local-1'), visualId: 'other' };
  expect((await owner.post('/animals/add', otherAnimal)).success).toBe(false);
  const { result } = await weigh('batch-1', first.result.id);
  expect((await weigh('batch-1', first.result.id)).result).toEqual(result);
  // Equal results alone would not rule out a second record, so the total is checked as well.
  expect((await owner.get('/activities?PerPage=200&PageNo=1')).result.total).toBe(1);
  // The app's forms send "123123" in place of an idempotency key, so two such requests must add two
  // animals.
  const ids = [await addAnimal('123123'), await addAnimal('123123')].map(({ id }) => id);
  expect(new Set(ids).size).toBe(2);
});

test('a retry with changed data updates the task that the first attempt has added', async () => {
  // Both attempts send the same `frontendBatchId` and differ only in the title, which the server
  // returns as `name`.
  const task = (taskTitle: string) => ({
    taskTitle,
    taskTypeId: 23,
    taskStatusId: 1,
    eventDurationId: 1601,
    remindMeDate: '2026-05-01T14:00:00',
    dueDate: '2026-05-01T15:00:00',
    notes: '',
    frontendBatchId: 'task-1',
    morphs: [{ id: 1, name: 'ApplicationUser' }],
  });
  const first = (await owner.post('/task/add-edit', task('Fence'))).result.taskMorphs;
  const again = (await owner.post('/task/add-edit', task('Gate'))).result.taskMorphs;
  expect(again).toMatchObject({ id: first.id, name: 'Gate' });
  const query = 'SortBy=ModifiedOn&SortDirection=0&IncludeDeleted=true&PerPage=200&PageNo=1';
  const { tasks } = (await owner.get(`/task/get-all?${query}&ModifiedOn=1970-01-01T00:00:00Z`))
    .result;
  // One expected element means that the list may hold only one task, so the second attempt has not
  // added another.
  expect(tasks).toMatchObject([
    {
      name: 'Gate',
      taskTypeDesc: '0',
      flatTaskMorphs: [{ entityName: 'ApplicationUser', taskId: first.id }],
    },
  ]);
});

test('a data file keeps records and sessions after a restart; `fresh` deletes it', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ranch-'));
  const file = join(folder, 'ranch.sqlite');
  const first = await startBackend({ ranch: 'empty', file });
  const { token } = (await createApiClient(first.apiUrl).post('/account/login', DEMO_OWNER_LOGIN))
    .result;
  await createApiClient(first.apiUrl, token).post('/animals/add', createNewCalfBody('A1'));
  await first.close();
  // No `ranch` is passed here, so the animal can come only from the file. The token of the first
  // server must still work, which shows that sessions are stored there, too.
  const second = await startBackend({ file });
  expect(
    (await createApiClient(second.apiUrl, token).get('/animals/view?id=1')).result.visualId,
  ).toBe('A1');
  await second.close();
  const third = await startBackend({ ranch: 'empty', file, fresh: true });
  // With `fresh` the session is gone along with the records, so the old token is answered with 401
  // before any animal is looked up.
  expect((await createApiClient(third.apiUrl, token).get('/animals/view?id=1')).httpStatus).toBe(
    401,
  );
  await third.close();
  rmSync(folder, { recursive: true });
});

test('each start sets the password of the demo users, also after a change of their email address', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ranch-'));
  const file = join(folder, 'ranch.sqlite');
  const first = await startBackend({ file });
  const maria = { userId: 2, fullName: 'Maria Santos', email: 'santos@example.com' };
  await (await createSignedInClient(first)).post('/account/edit/user', {
    ...maria,
    password: null,
    status: true,
  });
  await first.close();
  const second = await startBackend({ file, demoPassword: 'of today' });
  const canSignIn = async (password: string) =>
    (await createApiClient(second.apiUrl).post('/account/login', { email: maria.email, password }))
      .success;
  // Both attempts use the changed email address. The new password works, so the start has found
  // the user by something other than the original address.
  expect([await canSignIn('demo-ranch-1'), await canSignIn('of today')]).toEqual([false, true]);
  await second.close();
  rmSync(folder, { recursive: true });
});

test('changed preferences are reported although phones never ask for them', async () => {
  // `UISync` is the name under which a request covers preferences, but the answer calls them
  // `userPreferences`. Without `UISync` in the request, the same change is not reported, as the
  // last expectation shows.
  const tables = { UISync: new Date().toISOString(), animal: new Date().toISOString() };
  expect(await findChangedTables(tables)).toEqual([]);
  // Timestamps have a resolution of one millisecond and the comparison is strict. Without the
  // pause, the change could fall into the same millisecond as the watermark and be missed.
  await new Promise((resolve) => setTimeout(resolve, 2));
  await owner.post('/account/ranch/preferences', [{ fieldKey: 'WeightUnit', fieldValue: '2' }]);
  expect(await findChangedTables(tables)).toEqual(['userPreferences']);
  expect(await findChangedTables({ animal: tables.animal })).toEqual([]);
});
