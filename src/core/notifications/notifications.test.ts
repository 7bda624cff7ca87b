import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../tests/helpers/phone';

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
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
  for (const name of ['fence', 'trough', 'gate']) await phone.addTask(task(name));
  await sync(phone);
});
afterAll(() => backend.close());

const notificationState = (on: Phone) => on.store.getState().notification;
const firstPage = (on: Phone) => on.getNotificationsPage(1);
const readTaskNames = async (on: Phone) =>
  (await firstPage(on)).filter(({ isRead }) => isRead).map(({ taskName }) => taskName);

test('due tasks count as unread notifications until the user opens the list', async () => {
  await sync(other);
  expect(notificationState(other).totalUnreadCount).toBe(3);
  expect(await firstPage(other)).toMatchObject([
    { animals: [{ id: 1 }], dueDate: Math.floor(yesterday / 1000) * 1000 },
    {},
    {},
  ]);
  other.hardware.setConnected(false);
  await other.store.dispatch(other.readNotificationCount());
  expect(notificationState(other).totalUnreadCount).toBe(0);
  other.hardware.setConnected(true);
});

test('a rejected change does not stop the others, and a pull does not overwrite it', async () => {
  for (const { sv_id } of await firstPage(phone)) {
    await phone.markNotificationRead(sv_id);
  }
  const rejection = {
    statusCode: 400,
    success: false,
    message: 'No',
    errors: ['No'],
    result: null,
  };
  backend.faults([{ path: STATUS, times: 1, body: rejection }]);
  await phone.pushUnsentRecords();
  await phone.store.dispatch(phone.getAllNotification());
  expect(await phone.findUnsentRecords()).toHaveLength(1);
  expect(await readTaskNames(phone)).toHaveLength(3);
  await sync(phone);
  expect(await phone.findUnsentRecords()).toEqual([]);
  expect(await readTaskNames(await startSyncedPhone(backend))).toHaveLength(3);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});

test('the notification of a postponed event disappears until the new reminder, which is unread', async () => {
  const [trough] = (await phone.getTasks()).filter(({ name }) => name === 'trough');
  const postponeBy = async (hours: number) => {
    const date = yesterday + hours * 60 * 60 * 1000;
    await phone.editTask(trough?.id ?? '', { dueDate: date, remindMeDate: date });
    for (const each of [phone, other]) await sync(each);
  };
  const readTrough = async (on: Phone) =>
    (await firstPage(on)).flatMap(({ taskName, isRead }) => (taskName === 'trough' ? isRead : []));
  await postponeBy(48);
  expect([await readTrough(phone), await readTrough(other)]).toEqual([[], []]);
  await postponeBy(1);
  expect([await readTrough(phone), await readTrough(other)]).toEqual([[0], [0]]);
  expect(notificationState(other).totalUnreadCount).toBe(1);
});

test('the notification of a postponed and then completed task is completed on other phones', async () => {
  const [gate] = (await phone.getTasks()).filter(({ name }) => name === 'gate');
  const tomorrow = yesterday + 2 * 24 * 60 * 60 * 1000;
  await phone.editTask(gate?.id ?? '', { dueDate: tomorrow, remindMeDate: tomorrow });
  await phone.completeTask(gate?.id ?? '');
  for (const each of [phone, other]) await sync(each);
  const gateNotification = (await firstPage(other)).find(({ taskName }) => taskName === 'gate');
  expect(gateNotification?.taskStatus).toBe(3);
});

test('the notification of a task disappears when the task is assigned to another user, and returns when it is assigned back', async () => {
  const ranch = await startBackend({ ranch: 'demo' });
  const phones = [await startSyncedPhone(ranch), await startSyncedPhone(ranch)] as const;
  const { id: ownId } = phones[0].store.getState().user.userInfo ?? {};
  const MARIA = 2;
  const assignedTo = (entityId = 0) => [{ entityName: 'ApplicationUser', entityId }];
  await phones[0].addTask({ ...task('well'), links: assignedTo(ownId) });
  const hasNotification = async () => {
    for (const each of phones) await sync(each);
    const lists = await Promise.all(phones.map(firstPage));
    return lists.map((list) => list.some(({ taskName }) => taskName === 'well'));
  };
  expect(await hasNotification()).toEqual([true, true]);
  const countUnread = () => notificationState(phones[1]).totalUnreadCount;
  const unreadWithWell = countUnread();
  const well = (await phones[0].getTasks()).find(({ name }) => name === 'well');
  await phones[0].editTask(well?.id ?? '', { links: assignedTo(MARIA) });
  expect(await hasNotification()).toEqual([false, false]);
  expect(countUnread()).toBe(unreadWithWell - 1);
  await phones[0].editTask(well?.id ?? '', { links: assignedTo(ownId) });
  expect(await hasNotification()).toEqual([true, true]);
  await ranch.close();
});
