import { ne } from 'drizzle-orm';
import { calendars } from '@/database/tables/tasks';
import { type Phone, startPhone } from '../../../tests/helpers/phone';

let phone: Phone;
beforeAll(async () => {
  phone = await startPhone('http://localhost:1/api');
});

const WEANING = 9;
const COW = { entityName: 'Cattle', entityId: 1 };

beforeEach(async () => {
  await phone.database.clear();
  await phone.database.write(async (writer) => {
    await phone.AnimalManager.insert(writer, [
      { sv_id: 1, animalStatusId: 1 },
      { sv_id: 2, animalStatusId: 1 },
      { sv_id: 0, animalStatusId: 1 },
    ]);
    const tasks = await phone.TaskManager.insert(writer, [
      { sv_id: 5, taskTypeDesc: '9' },
      { sv_id: 0, taskTypeDesc: '9' },
      { sv_id: 6, taskTypeDesc: '0' },
      { sv_id: 7, taskTypeDesc: '3' },
    ]);
    const links = [COW, { ...COW, entityId: 2 }, { entityName: 'ApplicationUser', entityId: 1 }];
    await phone.replaceTaskLinks(
      writer,
      tasks.map((task) => ({ task, links })),
    );
  });
});

/** Returns the links between tasks and animals whose status was changed. */
const changedLinks = async () =>
  (await phone.TaskLinkManager.all())
    .filter(({ isUpdated, statusId }) => isUpdated || statusId !== 1)
    .map(({ entityName, entityId, taskTypeDesc, statusId }) =>
      [entityName, entityId, taskTypeDesc, statusId].join(' '),
    );

test.each([
  [
    'an alert',
    () => phone.completeActivityAlert({ animalId: 1, activityId: WEANING }),
    'Cattle 1 9 3',
    2,
  ],
  [
    'an ignored alert',
    () => phone.ignoreActivityAlert({ animalId: 2, activityId: WEANING }),
    'Cattle 2 9 5',
    2,
  ],
  [
    'an animal without a server id',
    () => phone.completeActivityTasksOfAnimals([{ sv_id: 0 }], WEANING),
    '',
    0,
  ],
])('%s changes the status of its own animal only', async (_, finish, link, times) => {
  await finish();
  expect(await changedLinks()).toEqual(Array(times).fill(link));
});

test('an activity from the tracker also completes tasks for any activity', async () => {
  await phone.completeActivityTasksOfAnimals([{ sv_id: 1 }], WEANING);
  expect(await changedLinks()).toEqual(['Cattle 1 9 3', 'Cattle 1 9 3', 'Cattle 1 0 3']);
});

test('an animal with two tasks for the same activity is shown once, and not after its notification was completed', async () => {
  await phone.database.write((writer) =>
    phone.TaskManager.updateWhere(writer, ne(calendars.taskTypeDesc, '0'), {
      isSystemGenerated: 1,
    }),
  );
  const { dispatch } = phone.store;
  const alertsAndTracker = async () => [
    (await dispatch(phone.getActivityAlert()))
      .map(({ taskTypeDesc, sv_id }) => `${taskTypeDesc} ${sv_id}`)
      .sort(),
    (await dispatch(phone.getActivityTracker())).reduce((sum, { count }) => sum + count, 0),
  ];
  expect(await alertsAndTracker()).toEqual([['3 1', '3 2', '9 1', '9 2'], 4]);
  await phone.completeNotification(7, [{ sv_id: 1 }, { sv_id: 2 }]);
  expect(await alertsAndTracker()).toEqual([['9 1', '9 2'], 2]);
});

test.each(['deadAnimal', 'sale'] as const)(
  '%s removes the animal, and no other, from all tasks',
  async (kind) => {
    const [cow, , calf] = await phone.AnimalManager.all();
    await phone.syncedActivityKindsByName[kind].add({
      userId: 1,
      activityType: 'Dead Animal Record',
      activityDate: Date.now(),
      activityCreatedOn: Date.now(),
      movementDate: Date.now(),
      notes: '',
      causeOfDeathId: null,
      causeOfDeath: '',
      priceUnitId: 5,
      financeAgentId: 0,
      financeAgentLocalId: '',
      animals: [cow, calf].map((animal) => ({
        id: animal?.sv_id ?? 0,
        animalLocalId: animal?.id ?? '',
        date: Date.now(),
        salePrice: '900',
      })),
    });
    const left = await phone.TaskLinkManager.all();
    expect(left.map(({ entityName, entityId }) => `${entityName} ${entityId}`)).toEqual(
      Array(4).fill(['Cattle 2', 'ApplicationUser 1']).flat(),
    );
  },
);
