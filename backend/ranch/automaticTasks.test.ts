import {
  type ApiClient,
  createActivityBody,
  createAnimalRequestBody,
  createApiClient,
  createNewCalfBody,
  SECOND_RANCH_SIGN_UP,
} from '../apiClientForTests';
import { startBackend } from '../server';
import type { RanchStore } from '../store/ranchStore';
import { type Animal, DEFAULT_ANIMAL } from '../store/recordTypes';
import { Store } from '../store/store';
import { addAnimal, applyActivityToAnimal } from './animalRecords';
import { planAutomaticTasks } from './automaticTasks';
import { createRanch } from './createRanch';
import type { toTaskResponse } from './tasksAndReminders';

const DAY = 24 * 60 * 60 * 1000;
const today = Date.parse('2026-06-01T15:00:00Z');
const daysFromToday = (days: number) => new Date(today + days * DAY).toISOString();

const cow = { animalTypeId: 2 };
const bullCalf = { animalTypeId: 3, animalGenderId: 1 };
const heiferCalf = { animalTypeId: 3, animalGenderId: 2, breedStatusId: 1 };

let ranch: RanchStore;
beforeEach(() => {
  const store = new Store();
  store.simulatedNow = today;
  ranch = createRanch(store, 'Hill Farm');
});

const add = (fields: Partial<Animal>) => addAnimal(ranch, { ...DEFAULT_ANIMAL, ...fields }).id;

/** Plans the tasks and returns them as text, such as "WeaningAgeReminder 2026-06-01: 1,2". */
const plan = (days = 0) => {
  planAutomaticTasks(ranch, today + days * DAY);
  return ranch
    .all('task')
    .map(
      ({ name, dueDate, morphs }) =>
        `${name} ${dueDate.slice(0, 10)}: ${morphs.map(({ entityId }) => entityId)}`,
    );
};

const pregnant = { ...cow, breedStatusId: 3 };
const expectedCalvingDate = daysFromToday(100);
const open = { ...cow, breedStatusId: 1 };
const bred = { ...cow, breedStatusId: 2 };
const afterCalving = { ...open, lastCalvingDate: daysFromToday(0) };
const newborn = { ...heiferCalf, birthDate: daysFromToday(0) };
const weaned = { birthDate: daysFromToday(-80), weaningDate: daysFromToday(-5) };

test.each<[string, Partial<Animal>, daysLater: number, ...tasks: string[]]>([
  ['pregnant cow', { ...pregnant, expectedCalvingDate }, 10],
  ['pregnant cow', { ...pregnant, expectedCalvingDate }, 11, 'CalvingReminder 2026-09-09'],
  ['pregnant cow without a calving date', pregnant, 0],
  ['open cow', open, 0, 'BreedingReminder 2026-06-01'],
  ['sold cow', { ...open, animalStatusId: 3 }, 0],
  ['cow after its calving', afterCalving, 60],
  ['cow after its calving', afterCalving, 61, 'BreedingReminder 2026-08-01'],
  ['bred cow', bred, 30],
  ['bred cow', bred, 31, 'PregnancyCheckReminder 2026-07-02'],
  ['newborn calf', newborn, 56],
  ['newborn calf', newborn, 57, 'WeaningAgeReminder 2026-07-28'],
  ['calf of unknown age', heiferCalf, 0],
  ['weaned calf', { ...heiferCalf, ...weaned }, 0, 'WeightMeasurementReminder 2026-06-01'],
  [
    'weaned bull calf',
    { ...bullCalf, ...weaned },
    11,
    'CastrationReminder 2026-06-12',
    'WeightMeasurementReminder 2026-06-12',
  ],
])('%s: %j, after %i days', (_, animal, daysLater, ...tasks) => {
  const id = add(animal);
  expect(plan(daysLater)).toEqual(tasks.map((task) => `${task}: ${id}`));
});

test('a completed or ignored task does not come back, and animals that are due later share another one', () => {
  const calf = (age: number) => add({ ...heiferCalf, birthDate: daysFromToday(-age) });
  const [first, second] = [calf(80), calf(80)];
  const planned = [`WeaningAgeReminder 2026-06-01: ${first},${second}`];
  expect(plan()).toEqual(planned);
  const [task] = ranch.all('task');
  const morphs = (task?.morphs ?? []).map((link) => ({ ...link, morphStatusId: 5 }));
  ranch.update('task', task?.id ?? 0, { morphs });
  expect(plan(1)).toEqual(planned);
  ranch.update('task', task?.id ?? 0, { taskStatusId: 3 });
  const third = calf(80);
  expect(plan(1)).toEqual([...planned, `WeaningAgeReminder 2026-06-02: ${third}`]);
  const fourth = calf(80);
  expect(plan(1)).toEqual([...planned, `WeaningAgeReminder 2026-06-02: ${third},${fourth}`]);
  ranch.update('animal', first, { weaningDate: daysFromToday(1) });
  expect(plan(2)).toContain(`WeaningAgeReminder 2026-06-01: ${second}`);
});

test('a calf that was weighed at its weaning is weighed again a month later', () => {
  const id = add({ ...heiferCalf, ...weaned });
  const precedence = {
    session: 1,
    byPhoneClock: daysFromToday(0),
    byServerClock: daysFromToday(0),
  };
  applyActivityToAnimal(
    ranch,
    id,
    precedence,
    { weaningDate: daysFromToday(0), weight: 300 },
    'UTC',
  );
  expect([plan(), plan(29)]).toEqual([[], []]);
  expect(plan(31)).toEqual([`WeightMeasurementReminder 2026-07-02: ${id}`]);
});

test('the task of a calving follows the expected date', () => {
  const id = add({ ...pregnant, expectedCalvingDate: daysFromToday(20) });
  expect(plan()).toEqual([`CalvingReminder 2026-06-21: ${id}`]);
  ranch.update('animal', id, { expectedCalvingDate: daysFromToday(25) });
  expect(plan()).toEqual([`CalvingReminder 2026-06-26: ${id}`]);
});

describe('a new ranch', () => {
  const now = new Date().toISOString();
  const inTenDays = new Date(Date.now() + 10 * DAY).toISOString();
  let owner: ApiClient;
  let close: () => Promise<void>;
  beforeEach(async () => {
    const backend = await startBackend({ ranch: 'empty' });
    const { post } = createApiClient(backend.apiUrl);
    const { result } = await post('/account/register', SECOND_RANCH_SIGN_UP);
    owner = createApiClient(backend.apiUrl, result.token);
    close = backend.close;
  });
  afterEach(() => close());

  const getTasks = async (since = '1970-01-01T00:00:00Z') => {
    const list = 'SortBy=ModifiedOn&SortDirection=0&IncludeDeleted=true&PerPage=200&PageNo=1';
    const { result } = await owner.get(`/task/get-all?${list}&ModifiedOn=${since}`);
    return result.tasks as ReturnType<typeof toTaskResponse>[];
  };
  const addPregnantCow = async () => {
    const expectedCalvingDate = `${inTenDays.slice(0, 10)}T00:00:00`;
    const body = createNewCalfBody('A1', { ...pregnant, expectedCalvingDate });
    return (await owner.post('/animals/add', body)).result.id as number;
  };

  test('phones that have synced before pull the planned task once', async () => {
    await addPregnantCow();
    const since = (await owner.get('/common/pastures')).currentUtcDateTime ?? '';
    const check = { offlineSyncUpdates: [{ tableName: 'calendars', lastSyncedAt: since }] };
    expect((await owner.post('/common/offline-sync-check', check)).result).toEqual(['calendars']);
    const [[first], [second]] = await Promise.all([getTasks(since), getTasks(since)]);
    expect(first).toMatchObject({ name: 'CalvingReminder', isSystemGenerated: true });
    expect(second).toEqual(first);
    await owner.post('/common/pastures/add', { name: 'N', description: '' });
    expect(await getTasks(first?.modifiedOn)).toEqual([]);
  });

  const sale = { saleDate: now, cost: 900, paymentDate: now, financeAgentId: 0 };
  test.each<[string, string, (animal: number) => unknown]>([
    [
      'has calved',
      '/activities/calving',
      (animal) => ({
        ...createActivityBody('calving', { activityCreatedOn: now, calvingDate: now, animal }),
        calveIDs: [],
        breedingActivityId: null,
        udderScoreId: null,
        birthingEaseId: null,
      }),
    ],
    [
      'was sold',
      '/activities/sale',
      (animalId) =>
        createActivityBody('sale', {
          animals: [{ animalId, ...sale }],
          activityPerformanceDate: now,
          priceUnitId: 5,
        }),
    ],
    ['was deleted', '/animals/remove', (animal) => animal],
  ])('deletes the calving task of a cow that %s', async (_, path, createBody) => {
    const cow = await addPregnantCow();
    const [task] = await getTasks();
    expect((await owner.post(path, createBody(cow))).errors).toEqual([]);
    if (path !== '/animals/remove') {
      const form = createAnimalRequestBody({ id: cow, visualId: 'A2', animalTypeId: 2 });
      await owner.post('/animals/update', form);
    }
    expect(await getTasks(task?.modifiedOn)).toMatchObject([{ id: task?.id, isDeleted: true }]);
  });
});
