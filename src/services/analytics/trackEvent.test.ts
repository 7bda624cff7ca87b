import { type Backend, startBackend } from '../../../backend/server';
import {
  owner,
  type Phone,
  signIn,
  startPhone,
  sync,
  waitForBackgroundWork,
} from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;

beforeEach(async () => {
  backend = await startBackend({ ranch: 'empty' });
  phone = await startPhone(backend.apiUrl);
});
afterEach(() => backend.close());

const sentNames = () => phone.sentEvents.events.map(({ name }) => name);
const storedEvents = () => phone.database.records('SELECT eventName, isSync FROM mixPanel');

async function track(...events: string[]) {
  for (const name of events) phone.trackEvent(name, { EarTag: 'A-104' });
  await waitForBackgroundWork();
}

test('events of a signed-in user are stored offline and sent once, in order, after a sync', async () => {
  await signIn(phone);
  await waitForBackgroundWork();
  phone.sentEvents.events.length = 0;
  phone.hardware.setConnected(false);
  await track('One', 'Two');
  expect(sentNames()).toEqual([]);
  expect(await storedEvents()).toEqual([
    { eventName: 'One', isSync: 0 },
    { eventName: 'Two', isSync: 0 },
  ]);

  phone.hardware.setConnected(true);
  await sync(phone);
  await waitForBackgroundWork();
  await phone.mixPanelPendingDataSync();
  expect(sentNames().filter((name) => name === 'One' || name === 'Two')).toEqual(['One', 'Two']);
  expect(phone.sentEvents.events.find(({ name }) => name === 'One')?.properties).toMatchObject({
    EarTag: 'A-104',
    Username: 'Sam Miller',
    UserEmail: owner.email,
    User_Id: 1,
    Role_Id: 1,
    time: expect.any(Number),
  });
  expect(await storedEvents()).toEqual([]);
});

test('events before a sign-in contain no user and are never stored', async () => {
  await track('One');
  phone.hardware.setConnected(false);
  await track('Two');
  expect(phone.sentEvents.events).toEqual([
    { id: expect.any(String), name: 'One', properties: { EarTag: 'A-104' } },
  ]);
  expect(phone.sentEvents.logged[0]?.properties).toMatchObject({
    platform_type: 'Mobile',
    user_logged_in: 'No',
  });
  expect(await storedEvents()).toEqual([]);
});

test('events contain no tokens or passwords', async () => {
  await signIn(phone);
  await sync(phone, true);
  await waitForBackgroundWork();
  expect(sentNames()).toContain('sync_completed');
  const token = phone.store.getState().user.token ?? '';
  expect(token).toHaveLength(43);
  expect(JSON.stringify(phone.sentEvents)).not.toMatch(new RegExp(`${token}|${owner.password}`));
});
