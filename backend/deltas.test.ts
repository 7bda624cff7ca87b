import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { activity, type Client, calf, client, DEMO_OWNER, signIn } from './client';
import { type Backend, startBackend } from './server';

let backend: Backend;
let owner: Client;
beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
});
afterAll(() => backend.close());
beforeEach(async () => {
  backend.reset('empty');
  owner = await signIn(backend);
});

const add = async (name: string, own?: object) =>
  (await owner.post('/animals/add', calf(name, own))).result;
const weigh = (name: string, animalId: number) =>
  owner.post(
    '/activities/weight-measurement',
    activity(name, {
      animals: [{ animalId, date: '2026-03-10T17:00:00.000Z', weight: '300' }],
      activityPerformDate: '2026-03-10T17:00:00.000Z',
    }),
  );
/** As the phone cuts it before it asks again. */
const toSeconds = (moment = '') => moment.slice(0, 19);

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
  const since = toSeconds(all.currentUtcDateTime);
  expect((await owner.get(`/common/Batch-Activiy?ModifiedOn=${since}`)).result).toEqual([]);
  expect(await ask({ batches: all.currentUtcDateTime ?? '', animal: since })).toEqual([]);
  await weigh('second', id);
  expect((await owner.get(`/common/Batch-Activiy?ModifiedOn=${since}`)).result).toHaveLength(1);
  expect(await ask({ batches: all.currentUtcDateTime ?? '', Breed: since })).toEqual(['batches']);
});

test('no animal is lost when one changes while a phone turns the pages', async () => {
  for (const name of ['A1', 'A2', 'A3', 'A4', 'A5']) await add(name);
  const page = async (number: number) => {
    const query = `SortBy=modifiedOn&SortDirection=0&PerPage=2&PageNo=${number}`;
    const { result } = await owner.get(`/animals?${query}&ModifiedOn=1970-01-01T00:00:00Z`);
    return result.animals.map(({ visualId }: { visualId: string }) => visualId);
  };
  expect(await page(1)).toEqual(['A1', 'A2']);
  await weigh('between', 1);
  expect(await page(2)).toEqual(['A3', 'A4']);
  expect(await page(3)).toEqual(['A5', 'A1']);
  expect(await page(4)).toEqual([]);
});

test('deleted animals come as deleted; deleted pastures stay away and nobody is told to look', async () => {
  const { id } = await add('A1');
  const { result: pasture } = await owner.post('/common/pastures/add', {
    name: 'N',
    description: '',
  });
  const since = toSeconds((await owner.get('/common/pastures')).currentUtcDateTime);
  await owner.post('/animals/remove', id);
  await owner.post('/common/pastures/remove', { id: pasture.id, pastureId: pasture.id });
  const query = 'SortBy=modifiedOn&SortDirection=0&PerPage=200&PageNo=1';
  const { result } = await owner.get(`/animals?${query}&ModifiedOn=${since}`);
  expect(result.animals).toMatchObject([{ id, isDeleted: true }]);
  expect((await owner.get(`/common/pastures?ModifiedOn=${since}`)).result).toEqual([]);
  expect(await ask({ animal: since, pasturess: since })).toEqual(['animal']);
});

test('what a phone sends again after a lost answer is there once', async () => {
  const first = await owner.post('/animals/add', calf('local-1'));
  const again = await owner.post('/animals/add', calf('local-1'));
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
  const { token } = (await client(first.apiUrl).post('/account/login', DEMO_OWNER)).result;
  await client(first.apiUrl, token).post('/animals/add', calf('A1'));
  await first.close();
  const second = await startBackend({ file });
  expect((await client(second.apiUrl, token).get('/animals/view?id=1')).result.visualId).toBe('A1');
  await second.close();
  const third = await startBackend({ ranch: 'empty', file, fresh: true });
  expect((await client(third.apiUrl, token).get('/animals/view?id=1')).httpStatus).toBe(401);
  await third.close();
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
