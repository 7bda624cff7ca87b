import { type Backend, startBackend } from '../../../backend/server';
import { freshPhone, type Phone, sync } from '../../../tests/helpers/phone';
import type { TaskForm } from './storedTasks';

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
  phone = await freshPhone(backend);
  other = await freshPhone(backend);
});

const SAVE = '/task/add-edit';
const DUE = '2026-05-05T20:30:00.000Z';

const about = (name: string, ...animals: number[]): TaskForm => ({
  name,
  description: '',
  taskTypeId: 23,
  taskTypeDesc: '0',
  dueDate: DUE,
  remindMeDate: '2026-05-05T20:00:00.000Z',
  durationId: 1601,
  links: animals.map((entityId) => ({ entityName: 'Cattle', entityId })),
});

const named = async (name: string, on = phone) =>
  (await on.getTasks()).find((task) => task.name === name)?.id ?? '';

/** "name: animals", with a mark for what is done. */
const shown = async (on: Phone) =>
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
  expect([await shown(phone), await shown(other)]).toEqual([tasks, tasks]);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
}

test('tasks are made, edited, done and deleted here, and other phones hear of it', async () => {
  await phone.addTask(about('fence', 1, 2));
  await phone.addTask(about('trough', 3));
  await phone.addTask(about('gate', 4));
  await phone.editTask(await named('fence'), about('fence', 2, 5));
  await phone.deleteTask(await named('gate'));
  await expectOnBothPhones('fence: 2,5', 'trough: 3');
  expect(backend.requests().filter(({ path }) => path === SAVE)).toHaveLength(2);
  const [task] = await other.getTasks();
  expect(task).toMatchObject({ dueDate: DUE, durationId: 1601 });

  await phone.editTask(await named('fence'), about('wire', 2));
  await phone.completeTask(await named('trough'));
  await expectOnBothPhones('trough!: 3', 'wire: 2');
  await other.deleteTask(await named('wire', other));
  const notices = await other.NotificationManager.all();
  expect(notices.map(({ taskName }) => taskName)).toEqual(['trough']);
  await sync(other);
  await expectOnBothPhones('trough!: 3');
});

const deeds: [string, (id: string) => Promise<unknown>, ...string[]][] = [
  ['edited', (id) => phone.editTask(id, about('fence', 2)), 'fence: 2'],
  ['done', (id) => phone.completeTask(id), 'fence!: 1'],
  ['deleted', (id) => phone.deleteTask(id)],
];

describe.each(deeds)('a task that is %s', (_, deed, ...after) => {
  test.each([
    ['new', false],
    ['known', true],
  ])('while it is on its way stays so: %s', async (_, isKnown) => {
    await phone.addTask(about('fence', 1));
    if (isKnown) await sync(phone);
    const id = await named('fence');
    if (isKnown) await phone.editTask(id, { durationId: 1602 });
    backend.faults([{ path: SAVE, delayMs: 100 }]);
    const before = backend.requests().length;
    const running = sync(phone);
    const heard = () => backend.requests().slice(before);
    while (!heard().some(({ path }) => path === SAVE)) {
      await new Promise((resolve) => setTimeout(resolve, 1));
    }
    await deed(id);
    await running;
    backend.faults([]);
    await expectOnBothPhones(...after);
  });

  test.each([
    ['lost', { drop: 'answer' as const }],
    ['lost, and a pull brings it again,', { drop: 'answer' as const }, true],
    ['refused', { body: { statusCode: 400, success: false, message: 'No', errors: ['No'] } }],
  ])('after its first answer was %s stays so', async (_, fault, isPulled = false) => {
    await phone.addTask(about('fence', 1));
    const id = await named('fence');
    backend.faults([{ path: SAVE, ...fault }]);
    await phone.pushPendingRecords();
    await deed(id);
    if (isPulled) await phone.pullTasks();
    backend.faults([]);
    await expectOnBothPhones(...after);
  });
});

test('a task that is refused after it was deleted leaves nothing behind', async () => {
  await phone.addTask(about('fence', 1));
  const id = await named('fence');
  backend.faults([{ path: SAVE, drop: 'request' }]);
  await phone.pushPendingRecords();
  await phone.deleteTask(id);
  backend.faults([{ path: SAVE, body: { statusCode: 400, success: false, errors: ['No'] } }]);
  await phone.pushPendingRecords();
  backend.faults([]);
  expect((await phone.getTaskLinks([{ id }])).size).toBe(0);
  await expectOnBothPhones();
});

test('of a task that shows twice after a lost answer, the one that was worked with stays', async () => {
  for (const [name, deed] of [
    ['edited', (id: string) => phone.editTask(id, about('edited now', 2))],
    ['first deleted', (id: string) => phone.deleteTask(id)],
    ['second deleted', async () => phone.deleteTask((await phone.getTasks()).at(-1)?.id ?? '')],
  ] as const) {
    await phone.addTask(about(name, 1));
    backend.faults([{ path: SAVE, drop: 'answer' }]);
    await sync(phone);
    const twins = (await phone.getTasks()).filter((task) => task.name === name);
    expect(twins).toHaveLength(2);
    await deed(twins[name === 'edited' ? 1 : 0]?.id ?? '');
    backend.faults([]);
    await sync(phone);
  }
  await expectOnBothPhones('edited now: 2', 'first deleted: 1', 'second deleted: 1');
  const notices = await phone.NotificationManager.all();
  expect(notices.map(({ taskName }) => taskName).sort()).toEqual([
    'edited now',
    'first deleted',
    'second deleted',
  ]);
});

test('a task that somebody else deletes while its answer is lost is gone here, too', async () => {
  await phone.addTask(about('fence', 1));
  backend.faults([{ path: SAVE, drop: 'answer' }]);
  await sync(phone);
  await sync(other);
  await other.deleteTask(await named('fence', other));
  backend.faults([]);
  await sync(other);
  await phone.pullTasks();
  await expectOnBothPhones();
  expect(await phone.database.records('SELECT * FROM calendarEntity')).toEqual([]);
});

test('what others change meanwhile leaves unsent work alone, and joins its links', async () => {
  await phone.addTask(about('fence', 1));
  await sync(phone);
  await sync(other);
  await other.editTask(await named('fence', other), about('others', 3, 4));
  await sync(other);
  await phone.editTask(await named('fence'), about('mine', 2));
  backend.faults([{ path: SAVE, drop: 'request' }]);
  await sync(phone);
  expect(await shown(phone)).toEqual(['mine: 2,3,4']);
  backend.faults([]);
  await expectOnBothPhones('mine: 2,3,4');
});

test('what is done for one animal, and a death, reach the tasks of other phones', async () => {
  const plan = { ...about('wean', 1, 2, 3), taskTypeId: 109, taskTypeDesc: '9' };
  await phone.addTask(plan);
  await phone.completeTrackedActivity([{ sv_id: 1 }], 9);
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
  await other.store.dispatch(other.deleteAnimal(2));
  await expectOnBothPhones('wean: 1,3');
});

test('an animal that was just put into a task and is sold leaves it', async () => {
  await phone.addTask(about('fence', 1, 2));
  await sync(phone);
  await phone.editTask(await named('fence'), about('fence', 1, 2, 3));
  await sync(phone);
  const herd = (await phone.AnimalManager.all()).filter(({ sv_id }) => [2, 3].includes(sv_id));
  const date = new Date().toISOString();
  await phone.kindsByName.sale.add({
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
  await expectOnBothPhones('fence: 1');
});

test('what was done of a task that somebody else has deleted is no failure', async () => {
  await phone.addTask({ ...about('wean', 1), taskTypeId: 109, taskTypeDesc: '9' });
  await sync(phone);
  await sync(other);
  await other.deleteTask(await named('wean', other));
  await sync(other);
  await phone.completeTrackedActivity([{ sv_id: 1 }], 9);
  const no = { statusCode: 400, success: false, message: 'No such task', errors: [] };
  backend.faults([{ path: '/task-morph-status/edit', body: no }]);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);
  const { refused, syncIconError } = phone.store.getState().sync;
  expect([Object.values(refused).flat(), syncIconError]).toEqual([[], false]);
});

test('the dashboard tells what is due about now, an animal all that is planned for it', async () => {
  const inDays = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();
  for (const days of [-400, -300, -1, 0, 1, 2, 300, 400, 500])
    await phone.addTask({ ...about(`in ${days}`, days === 500 ? 2 : 1), dueDate: inDays(days) });
  const names = (tasks: { name: string }[]) => tasks.map(({ name }) => name);
  expect(names(await phone.getOpenTasks())).toEqual(
    expect.arrayContaining(['in -1', 'in 0', 'in 1', 'in 2']),
  );
  expect(names(await phone.getOpenTasksOfAnimal(2))).toEqual(['in 500']);
});
