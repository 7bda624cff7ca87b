import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../tests/helpers/phone';
import type { TaskFormValues } from './storedTasks';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: { animals: 5, activities: 0 } });
});
afterAll(() => backend.close());
beforeEach(async () => {
  backend.faults([]);
  backend.reset({ animals: 5, activities: 0 });
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
});

const SAVE = '/task/add-edit';
const rejection = { body: { statusCode: 400, success: false, message: 'No', errors: ['No'] } };
const DUE = '2026-05-05T20:30:00.000Z';

const taskFormFor = (name: string, ...animals: number[]): TaskFormValues => ({
  name,
  description: '',
  taskTypeId: 23,
  taskTypeDesc: '0',
  dueDate: DUE,
  remindMeDate: '2026-05-05T20:00:00.000Z',
  durationId: 1601,
  links: animals.map((entityId) => ({ entityName: 'Cattle', entityId })),
});

const editDescription = async (name: string) =>
  phone.editTask(await findTaskId(name), { description: 'changed' });

const findTaskId = async (name: string, on = phone) =>
  (await on.getTasks()).find((task) => task.name === name)?.id ?? '';

/**
 * Returns each task as text, such as "name: animals", with "!" after the name if the task is
 * completed.
 */
const listTasks = async (on: Phone) =>
  (await on.getTasks())
    .map(({ name, taskStatusId, children }) => {
      const animals = children.map(({ entityId }) => entityId).sort();
      return `${name}${taskStatusId === 3 ? '!' : ''}: ${animals}`;
    })
    .sort();

async function expectOnBothPhones(...tasks: string[]) {
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);
  await sync(other);
  expect([await listTasks(phone), await listTasks(other)]).toEqual([tasks, tasks]);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
}

test('tasks are added, edited, completed and deleted, also on other phones', async () => {
  await phone.addTask(taskFormFor('fence', 1, 2));
  await phone.addTask(taskFormFor('trough', 3));
  await phone.addTask(taskFormFor('gate', 4));
  await phone.editTask(await findTaskId('fence'), taskFormFor('fence', 2, 5));
  await phone.deleteTask(await findTaskId('gate'));
  await expectOnBothPhones('fence: 2,5', 'trough: 3');
  expect(backend.requests().filter(({ path }) => path === SAVE)).toHaveLength(2);
  const [task] = await other.getTasks();
  expect(task).toMatchObject({ dueDate: DUE, durationId: 1601 });

  await phone.editTask(await findTaskId('fence'), taskFormFor('wire', 2));
  await phone.completeTask(await findTaskId('trough'));
  await expectOnBothPhones('trough!: 3', 'wire: 2');
  await other.deleteTask(await findTaskId('wire', other));
  const notifications = await other.NotificationManager.all();
  expect(notifications.map(({ taskName }) => taskName)).toEqual(['trough']);
  await sync(other);
  await expectOnBothPhones('trough!: 3');
});

test('the notification of an event that was postponed and changed has its present activity and animals, also on other phones', async () => {
  await phone.addTask(taskFormFor('Check', 1));
  await expectOnBothPhones('Check: 1');
  const postponed = {
    remindMeDate: '2099-05-05T20:00:00.000Z',
    dueDate: '2099-05-05T20:30:00.000Z',
  };
  const weighing = { name: 'Weigh', taskTypeId: 103, taskTypeDesc: '3' };
  const form = { ...taskFormFor('', 2, 3), ...weighing, ...postponed };
  await phone.editTask(await findTaskId('Check'), form);
  const expected = {
    taskName: 'Weigh',
    activityTypeId: '3',
    isClickable: 1,
    animals: [{ id: 2 }, { id: 3 }],
  };
  expect(await phone.NotificationManager.all()).toMatchObject([expected]);
  await expectOnBothPhones('Weigh: 2,3');
  expect(await other.NotificationManager.all()).toMatchObject([expected]);
});

test('an event that another user has deleted can only be deleted', async () => {
  await phone.addTask(taskFormFor('fence', 1));
  await expectOnBothPhones('fence: 1');
  const openedId = await findTaskId('fence');
  await other.deleteTask(await findTaskId('fence', other));
  await sync(other);
  await sync(phone);
  await expect(phone.editTask(openedId, { name: 'wire' })).rejects.toThrow(
    '"fence" has been deleted.',
  );
  await phone.deleteTask(openedId);
});

const changesByUser: [string, (id: string) => Promise<unknown>, ...string[]][] = [
  ['edited', (id) => phone.editTask(id, taskFormFor('fence', 2)), 'fence: 2'],
  ['done', (id) => phone.completeTask(id), 'fence!: 1'],
  ['deleted', (id) => phone.deleteTask(id)],
];

describe.each(changesByUser)('a task that is %s', (_, change, ...after) => {
  test.each([
    ['a new task', false],
    ['a task with a server id', true],
  ])('while it is being sent keeps this change: %s', async (_, hasServerId) => {
    await phone.addTask(taskFormFor('fence', 1));
    if (hasServerId) await sync(phone);
    const id = await findTaskId('fence');
    if (hasServerId) await phone.editTask(id, { durationId: 1602 });
    backend.faults([{ path: SAVE, delayMs: 100 }]);
    const before = backend.requests().length;
    const running = sync(phone);
    const newRequests = () => backend.requests().slice(before);
    while (!newRequests().some(({ path }) => path === SAVE)) {
      await new Promise((resolve) => setTimeout(resolve, 1));
    }
    await change(id);
    await running;
    backend.faults([]);
    await expectOnBothPhones(...after);
  });

  test.each([
    ['lost', { drop: 'answer' as const }],
    ['lost, and a pull inserts it again,', { drop: 'answer' as const }, true],
    ['an error', rejection],
  ])('after the first response was %s keeps this change', async (_, fault, isPulled = false) => {
    await phone.addTask(taskFormFor('fence', 1));
    const id = await findTaskId('fence');
    backend.faults([{ path: SAVE, ...fault }]);
    await phone.pushUnsentRecords();
    await change(id);
    if (isPulled) await phone.pullTasks();
    backend.faults([]);
    await expectOnBothPhones(...after);
  });
});

test.each([
  ['if another task was changed, too', () => editDescription('trough')],
  [
    'if the first attempt to delete it on the server fails',
    async () => backend.faults([{ path: '/task/delete', status: 500, body: 'Error' }]),
  ],
])(
  'a task that was deleted after its first response was lost stays deleted %s',
  async (_, before) => {
    await phone.addTask(taskFormFor('trough', 2));
    await sync(phone);
    await phone.addTask(taskFormFor('fence', 1));
    backend.faults([{ path: SAVE, drop: 'answer' }]);
    await phone.pushUnsentRecords();
    backend.faults([]);
    await phone.deleteTask(await findTaskId('fence'));
    await before();
    await sync(phone);
    backend.faults([]);
    await expectOnBothPhones('trough: 2');
  },
);

test.each([
  ['', false],
  [', also if pulls have inserted it again', true],
])('a new task whose response was lost keeps the changes of both users%s', async (_, isPulled) => {
  await phone.addTask(taskFormFor('fence', 1));
  backend.faults([{ path: SAVE, drop: 'answer' }]);
  await phone.pushUnsentRecords();
  backend.faults([]);
  await sync(other);
  await other.completeTask(await findTaskId('fence', other));
  await other.editTask(await findTaskId('fence', other), taskFormFor('fence', 1, 2));
  await sync(other);
  if (isPulled) await phone.pullTasks();
  await phone.editTask(await findTaskId('fence'), taskFormFor('long fence', 1, 3));
  await expectOnBothPhones('long fence!: 1,2,3');
});

test('a task that was deleted and then rejected by the server leaves no links', async () => {
  await phone.addTask(taskFormFor('fence', 1));
  const id = await findTaskId('fence');
  backend.faults([{ path: SAVE, drop: 'request' }]);
  await phone.pushUnsentRecords();
  await phone.deleteTask(id);
  backend.faults([{ path: SAVE, ...rejection }]);
  await phone.pushUnsentRecords();
  backend.faults([]);
  expect((await phone.getTaskLinks([{ id }])).size).toBe(0);
  await expectOnBothPhones();
});

test('a new task that was rejected after a lost request can be corrected', async () => {
  await phone.addTask(taskFormFor('fence'));
  for (const fault of [{ drop: 'request' as const }, rejection]) {
    backend.faults([{ path: SAVE, ...fault }]);
    await phone.pushUnsentRecords();
  }
  backend.faults([]);
  await phone.editTask(await findTaskId('fence'), { name: 'gate' });
  const before = backend.requests().length;
  await expectOnBothPhones('gate: ');
  // If the rejected version was sent again, the server would reject it forever.
  const sent = backend.requests().slice(before);
  expect(sent.filter(({ path }) => path === SAVE)).toMatchObject([{ body: { taskTitle: 'gate' } }]);
});

test('if a task is shown twice after a lost response, the one that the user changed is kept', async () => {
  for (const [name, change] of [
    ['edited', (id: string) => phone.editTask(id, taskFormFor('edited now', 2))],
    ['first deleted', (id: string) => phone.deleteTask(id)],
    ['second deleted', async () => phone.deleteTask((await phone.getTasks()).at(-1)?.id ?? '')],
  ] as const) {
    await phone.addTask(taskFormFor(name, 1));
    backend.faults([{ path: SAVE, drop: 'answer' }]);
    await sync(phone);
    const duplicates = (await phone.getTasks()).filter((task) => task.name === name);
    expect(duplicates).toHaveLength(2);
    await change(duplicates[name === 'edited' ? 1 : 0]?.id ?? '');
    backend.faults([]);
    await sync(phone);
  }
  await expectOnBothPhones('edited now: 2', 'first deleted: 1', 'second deleted: 1');
  const notifications = await phone.NotificationManager.all();
  expect(notifications.map(({ taskName }) => taskName).sort()).toEqual([
    'edited now',
    'first deleted',
    'second deleted',
  ]);
});

test('a task whose response was lost and that another user has deleted is deleted here, too', async () => {
  await phone.addTask(taskFormFor('fence', 1));
  backend.faults([{ path: SAVE, drop: 'answer' }]);
  await sync(phone);
  await sync(other);
  await other.deleteTask(await findTaskId('fence', other));
  backend.faults([]);
  await sync(other);
  await phone.pullTasks();
  await expectOnBothPhones();
  expect(
    await phone.database.records("SELECT * FROM calendarEntity WHERE taskTypeDesc = '0'"),
  ).toEqual([]);
});

test('a pull keeps unsent changes of a task and merges its links', async () => {
  await phone.addTask(taskFormFor('fence', 1));
  await sync(phone);
  await sync(other);
  await other.editTask(await findTaskId('fence', other), taskFormFor('others', 3, 4));
  await sync(other);
  await phone.editTask(await findTaskId('fence'), taskFormFor('mine', 2));
  backend.faults([{ path: SAVE, drop: 'request' }]);
  await sync(phone);
  expect(await listTasks(phone)).toEqual(['mine: 2,3,4']);
  backend.faults([]);
  await expectOnBothPhones('mine: 2,3,4');
});

test('completing a task for one animal, and deleting another one, change the task on other phones', async () => {
  const weaningTask = { ...taskFormFor('wean', 1, 2, 3), taskTypeId: 109, taskTypeDesc: '9' };
  await phone.addTask(weaningTask);
  await phone.completeActivityTasksOfAnimals([{ sv_id: 1 }], 9);
  await sync(phone);
  await sync(other);
  const statuses = async (on: Phone) =>
    (await on.getTasks()).flatMap(({ children }) =>
      children.map(({ entityId, statusId }) => [entityId, statusId]),
    );
  expect(new Map((await statuses(other)) as [number, number][])).toEqual(
    new Map([
      [1, 3],
      [2, 1],
      [3, 1],
    ]),
  );
  backend.faults([{ path: '/task-morph-status/edit', delayMs: 300, times: 1 }]);
  const edits = () => backend.requests().filter(({ path }) => /morph-status/.test(path)).length;
  const before = edits();
  await phone.ignoreActivityAlert({ animalId: 3, activityId: 9 });
  const running = sync(phone);
  while (edits() === before) await new Promise(setImmediate);
  await phone.completeActivityAlert({ animalId: 3, activityId: 9 });
  await running;
  await sync(phone);
  await sync(other);
  expect(new Map((await statuses(other)) as [number, number][]).get(3)).toBe(3);
  await other.store.dispatch(other.deleteAnimal(2));
  await expectOnBothPhones('wean: 1,3');
});

/** Records the sale of animals. */
async function sell(on: Phone, ...animals: number[]) {
  const date = new Date().toISOString();
  const herd = await on.AnimalManager.byServerIds(animals);
  await on.syncedActivityKindsByName.sale.add({
    userId: 1,
    activityType: '',
    activityDate: date,
    activityCreatedOn: date,
    notes: '',
    animals: herd.map(({ id, sv_id }) => ({ id: sv_id, animalLocalId: id, date, salePrice: '9' })),
    priceUnitId: 5,
    financeAgentId: 0,
    financeAgentLocalId: '',
  });
}

test('a sold animal is removed from a task to which it was just added', async () => {
  await phone.addTask(taskFormFor('fence', 1, 2));
  await sync(phone);
  await phone.editTask(await findTaskId('fence'), taskFormFor('fence', 1, 2, 3));
  await sync(phone);
  await sell(phone, 2, 3);
  await expectOnBothPhones('fence: 1');
});

test('an animal that another user has sold is removed from a new task whose response was lost', async () => {
  await sell(other, 2);
  await sync(other);
  await phone.addTask(taskFormFor('fence', 1, 2));
  backend.faults([{ path: SAVE, drop: 'answer' }]);
  await sync(phone);
  backend.faults([]);
  await expectOnBothPhones('fence: 1');
});

test('completing a task that another user has deleted is not reported as an error', async () => {
  await phone.addTask({ ...taskFormFor('wean', 1), taskTypeId: 109, taskTypeDesc: '9' });
  await sync(phone);
  await sync(other);
  await other.deleteTask(await findTaskId('wean', other));
  await sync(other);
  await phone.completeActivityTasksOfAnimals([{ sv_id: 1 }], 9);
  const rejection = { statusCode: 400, success: false, message: 'No such task', errors: [] };
  backend.faults([{ path: '/task-morph-status/edit', body: rejection }]);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);
  const { refused, syncIconError } = phone.store.getState().sync;
  expect([Object.values(refused).flat(), syncIconError]).toEqual([[], false]);
});

test('the dashboard shows the open tasks nearest to now, and an animal shows all of its tasks', async () => {
  const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();
  for (const days of [-400, -300, -1, 0, 1, 2, 300, 400, 500])
    await phone.addTask({
      ...taskFormFor(`in ${days}`, days === 500 ? 2 : 1),
      dueDate: inDays(days),
    });
  const names = (tasks: { name: string }[]) => tasks.map(({ name }) => name);
  expect(names(await phone.getOpenTasksNearestToToday())).toEqual(
    expect.arrayContaining(['in -1', 'in 0', 'in 1', 'in 2']),
  );
  expect(names(await phone.getOpenTasksOfAnimal(2))).toEqual(['in 500']);
});
