import { type Backend, startBackend } from '../../../backend/server';
import { freshPhone, type Phone, sync } from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;
let other: Phone;

const STATUS = '/notification/updateStatus';
const yesterday = Date.now() - 24 * 60 * 60 * 1000;

const task = (name: string) => ({
  name,
  description: '',
  taskTypeId: 23,
  dueDate: yesterday,
  remindMeDate: yesterday,
  durationId: 1601,
  links: [{ entityName: 'Cattle', entityId: 1 }],
});

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: { animals: 1, activities: 0 } });
  phone = await freshPhone(backend);
  other = await freshPhone(backend);
  for (const name of ['fence', 'trough', 'gate']) await phone.addTask(task(name));
  await sync(phone);
});
afterAll(() => backend.close());

const shown = (on: Phone) => on.store.getState().notification;
const read = (on: Phone) => on.getNotificationsPage(1);
const readOn = async (on: Phone) =>
  (await read(on)).filter(({ isRead }) => isRead).map(({ taskName }) => taskName);

test('what is due tells all phones, until somebody has looked', async () => {
  await sync(other);
  expect(shown(other).totalUnreadCount).toBe(3);
  expect(await read(other)).toMatchObject([
    { animals: [{ id: 1 }], dueDate: Math.floor(yesterday / 1000) * 1000 },
    {},
    {},
  ]);
  other.hardware.connect(false);
  await other.store.dispatch(other.readNotificationCount());
  expect(shown(other).totalUnreadCount).toBe(0);
  other.hardware.connect(true);
});

test('one that is refused holds back no other, and a pull leaves it as it is', async () => {
  for (const { sv_id } of await read(phone)) {
    await phone.markNotificationRead(sv_id);
  }
  const refusal = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };
  backend.faults([{ path: STATUS, times: 1, body: refusal }]);
  await phone.pushPendingRecords();
  await phone.store.dispatch(phone.getAllNotification());
  expect(await phone.findUnsentRecords()).toHaveLength(1);
  expect(await readOn(phone)).toHaveLength(3);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);
  expect(await readOn(await freshPhone(backend))).toHaveLength(3);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});

test('a task that is put off and then done asks nothing on other phones', async () => {
  const [gate] = (await phone.getTasks()).filter(({ name }) => name === 'gate');
  const tomorrow = yesterday + 2 * 24 * 60 * 60 * 1000;
  await phone.editTask(gate?.id ?? '', { dueDate: tomorrow, remindMeDate: tomorrow });
  await phone.completeTask(gate?.id ?? '');
  for (const each of [phone, other]) await sync(each);
  const notice = (await read(other)).find(({ taskName }) => taskName === 'gate');
  expect(notice?.taskStatus).toBe(3);
});
