import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import {
  type ApiClient,
  activityBody,
  createApiClient,
  DEMO_OWNER,
  newCalfBody,
  signIn,
} from './client';
import { type Backend, startBackend } from './server';

let backend: Backend;
let owner: ApiClient;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
beforeEach(async () => {
  backend.reset('empty');
  owner = await signIn(backend);
});

const add = async (name: string, own?: object) =>
  (await owner.post('/animals/add', newCalfBody(name, own))).result;
const weigh = (name: string, animalId: number) =>
  owner.post(
    '/activities/weight-measurement',
    activityBody(name, {
      animals: [{ animalId, date: '2026-03-10T17:00:00.000Z', weight: '300' }],
      activityPerformDate: '2026-03-10T17:00:00.000Z',
    }),
  );
const ask = async (tables: Record<string, string>) => {
  const offlineSyncUpdates = Object.entries(tables).map(([tableName, lastSyncedAt]) => ({
    tableName,
    lastSyncedAt,
  }));
  return (await owner.post('/common/offline-sync-check', { offlineSyncUpdates })).result;
};

test('a list is complete up to the moment it names, and a later delta brings only what is new', async () => {
  const { id } = await add('A1');
  await weigh('first', id);
  const all = await owner.get('/common/Batch-Activiy');
  expect(all.result).toHaveLength(1);
  const since = all.currentUtcDateTime ?? '';
  const changed = async () => (await owner.get(`/common/Batch-Activiy?ModifiedOn=${since}`)).result;
  expect(await changed()).toEqual([]);
  expect(await ask({ batches: since, animal: since })).toEqual([]);
  await weigh('second', id);
  expect(await changed()).toHaveLength(1);
  expect(await ask({ batches: since, Breed: since })).toEqual(['batches']);
});

const page = async (number: number, since = '1970-01-01T00:00:00Z') => {
  const query = `SortBy=modifiedOn&SortDirection=0&PerPage=2&PageNo=${number}`;
  const { result } = await owner.get(`/animals?${query}&ModifiedOn=${since}`);
  return result.animals as { visualId: string; modifiedOn: string; isDeleted: boolean }[];
};
const tags = async (number: number, since?: string) =>
  (await page(number, since)).map(({ visualId }) => visualId);

test('pages are cut from the list as it is now: what changes meanwhile moves others up', async () => {
  for (const name of ['A1', 'A2', 'A3', 'A4', 'A5']) await add(name);
  expect(await tags(1)).toEqual(['A1', 'A2']);
  await weigh('between', 1);
  expect(await tags(2)).toEqual(['A4', 'A5']);
  expect(await tags(3)).toEqual(['A1']);
});

test('a bulk change gives its records one moment, and a delta begins after it', async () => {
  const herd = [await add('A1'), await add('A2'), await add('A3')];
  await owner.post('/common/pastures/add', { name: 'N', description: '' });
  await owner.post(
    '/animals/bulkUpdate',
    herd.map(({ id }) => ({ id, pastureId: 1 })),
  );
  const moments = [...(await page(1)), ...(await page(2))].map(({ modifiedOn }) => modifiedOn);
  expect(moments).toHaveLength(3);
  expect(new Set(moments).size).toBe(1);
  expect(await tags(1, moments[0])).toEqual([]);
});

test('what was deleted comes as deleted', async () => {
  await add('A1');
  const place = { name: 'N', description: '' };
  await owner.post('/common/pastures/add', place);
  await owner.post('/common/cattle-groups/add', place);
  const since = (await owner.get('/common/pastures')).currentUtcDateTime ?? '';
  await owner.post('/animals/remove', 1);
  await owner.post('/common/pastures/remove', { id: 1, pastureId: 1 });
  await owner.post('/common/cattle-groups/remove', { id: 1, groupId: 1 });
  const gone = [{ id: 1, isDeleted: true }];
  expect(await page(1, since)).toMatchObject(gone);
  for (const list of ['pastures', 'cattle-groups']) {
    expect((await owner.get(`/common/${list}?ModifiedOn=${since}`)).result).toMatchObject(gone);
  }
  const marks = { animal: since, pasturess: since, cattlegroups: since };
  expect(await ask(marks)).toEqual(Object.keys(marks));
});

test('what a phone sends again after a lost answer is there once', async () => {
  const first = await owner.post('/animals/add', newCalfBody('local-1'));
  const again = await owner.post('/animals/add', newCalfBody('local-1'));
  expect(again).toMatchObject({ frontendBatchId: 'local-1', result: { id: first.result.id } });
  const { result } = await weigh('batch-1', first.result.id);
  expect((await weigh('batch-1', first.result.id)).result).toEqual(result);
  expect((await owner.get('/activities?PerPage=200&PageNo=1')).result.total).toBe(1);
  // The filler that forms send is no name.
  const ids = [await add('123123'), await add('123123')].map(({ id }) => id);
  expect(new Set(ids).size).toBe(2);
});

test('a task edited between two attempts keeps its edit', async () => {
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
  expect(tasks).toMatchObject([
    {
      name: 'Gate',
      taskTypeDesc: '0',
      flatTaskMorphs: [{ entityName: 'ApplicationUser', taskId: first.id }],
    },
  ]);
});

test('a data file keeps the ranch and its sessions between runs, unless asked to begin anew', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ranch-'));
  const file = join(folder, 'ranch.sqlite');
  const first = await startBackend({ ranch: 'empty', file });
  const { token } = (await createApiClient(first.apiUrl).post('/account/login', DEMO_OWNER)).result;
  await createApiClient(first.apiUrl, token).post('/animals/add', newCalfBody('A1'));
  await first.close();
  const second = await startBackend({ file });
  expect(
    (await createApiClient(second.apiUrl, token).get('/animals/view?id=1')).result.visualId,
  ).toBe('A1');
  await second.close();
  const third = await startBackend({ ranch: 'empty', file, fresh: true });
  expect((await createApiClient(third.apiUrl, token).get('/animals/view?id=1')).httpStatus).toBe(
    401,
  );
  await third.close();
  rmSync(folder, { recursive: true });
});

test("the demo's people have the password of the latest start, also at a new address", async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ranch-'));
  const file = join(folder, 'ranch.sqlite');
  const first = await startBackend({ file });
  const maria = { userId: 2, fullName: 'Maria Santos', email: 'santos@example.com' };
  await (await signIn(first)).post('/account/edit/user', {
    ...maria,
    password: null,
    status: true,
  });
  await first.close();
  const second = await startBackend({ file, demoPassword: 'of today' });
  const lets = async (password: string) =>
    (await createApiClient(second.apiUrl).post('/account/login', { email: maria.email, password }))
      .success;
  expect([await lets('demo-ranch-1'), await lets('of today')]).toEqual([false, true]);
  await second.close();
  rmSync(folder, { recursive: true });
});

test('preferences are named after a change though no phone asks for them', async () => {
  const tables = { UISync: new Date().toISOString(), animal: new Date().toISOString() };
  expect(await ask(tables)).toEqual([]);
  await new Promise((resolve) => setTimeout(resolve, 2));
  await owner.post('/account/ranch/preferences', [{ fieldKey: 'WeightUnit', fieldValue: '2' }]);
  expect(await ask(tables)).toEqual(['userPreferences']);
  expect(await ask({ animal: tables.animal })).toEqual([]);
});
