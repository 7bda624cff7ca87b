import { type Backend, startBackend } from '../../backend/server';
import { owner, type Phone, signIn, startPhone, startSyncedPhone, sync } from '../helpers/phone';

let backend: Backend;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
  backend = await startBackend({ ranch: { animals: 5, activities: 5 } });
});
afterAll(() => backend.close());

/** The tables in which something stands, and what else the device keeps of its last user. */
async function leftOn({ database, hardware }: Phone) {
  const tables = await database.records<{ name: string }>(
    "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'",
  );
  const filled = [];
  for (const { name } of tables) {
    if ((await database.records(`SELECT 1 FROM "${name}" LIMIT 1`)).length > 0) filled.push(name);
  }
  // Deleted rows can be read in the file until their pages are gone.
  const [pages] = await database.records<{ freelist_count: number }>('PRAGMA freelist_count');
  const { files, secrets } = hardware.current;
  const named = [...files].filter(([, text]) => text.includes(owner.email)).map(([name]) => name);
  return { filled, deleted: pages?.freelist_count, named, secrets: [...secrets.keys()] };
}

// The tables are empty after some 57 steps, and all is done after 67.
test.each([0, 20, 40, 54, 55, 56, 57, 58, 59, 60, 61, 62, 63, 64, 65, 66, 67, 68])(
  'a sign-out that is cut off after %i steps has happened at the next start, or not at all',
  async (steps) => {
    const phone = await startSyncedPhone(backend);
    phone.hardware.killAfter(steps);
    const left = phone.store.dispatch(phone.logout()).catch(() => {});
    await Promise.race([left, phone.hardware.whenKilled()]);

    const next = await startPhone(backend.apiUrl, phone.hardware.current);
    if (next.store.getState().user.token) {
      // Whoever is still signed in can go on.
      await sync(next, true);
      expect(next.store.getState().user.userInfo?.email).toBe(owner.email);
      expect(next.store.getState().sync.syncSuccess).toBe(true);
      expect(await next.AnimalManager.all()).not.toEqual([]);
    } else {
      expect(await leftOn(next)).toEqual({ filled: [], deleted: 0, named: [], secrets: [] });
    }
  },
);

/** What SQLite says to these statements for as long as a test wants it. */
function refuse({ hardware }: Phone, statement: string) {
  const files = hardware.database('my_database');
  const exec = files.exec.bind(files);
  files.exec = (text: string) => {
    if (text.includes(statement)) throw new Error('database or disk is full');
    return exec(text);
  };
  return () => {
    files.exec = exec;
  };
}

const fence = {
  name: 'Fence',
  description: '',
  taskTypeId: 109,
  taskTypeDesc: '9',
  dueDate: '2026-03-05T10:00:00.000Z',
  remindMeDate: '2026-03-05T10:00:00.000Z',
  durationId: 1601,
  links: [],
};

test('what is recorded after a sign-out on a full phone outlives every restart', async () => {
  const phone = await startSyncedPhone(backend);
  // The tables are emptied, but there is no room to write their file anew.
  const relent = refuse(phone, 'VACUUM');
  await phone.store.dispatch(phone.logout());
  await signIn(phone);
  phone.hardware.setConnected(false);
  await phone.addTask(fence);
  const full = await startPhone(backend.apiUrl, phone.hardware.current);
  expect(await full.findUnsentRecords()).toHaveLength(1);
  relent();
  const again = await startPhone(backend.apiUrl, phone.hardware.current);
  expect(again.store.getState().user.token).toBeTruthy();
  expect(await again.findUnsentRecords()).toHaveLength(1);
  expect(await again.database.records('PRAGMA freelist_count')).toEqual([{ freelist_count: 0 }]);
});

test('a phone that can’t be emptied keeps its user signed in, and says so', async () => {
  const phone = await startSyncedPhone(backend);
  const relent = refuse(phone, 'COMMIT');
  await phone.store.dispatch(phone.signOutOnRequest());
  expect(phone.hardware.current.alerts).toMatchObject([
    { text: expect.stringContaining('still signed in') },
  ]);
  relent();
  await sync(phone, true);
  expect(phone.store.getState().sync.syncSuccess).toBe(true);
  expect(await phone.AnimalManager.all()).not.toEqual([]);
});
