import { type Backend, startBackend } from '../../backend/server';
import { owner, type Phone, signIn, startPhone, startSyncedPhone, sync } from '../helpers/phone';

let backend: Backend;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
  backend = await startBackend({ ranch: { animals: 5, activities: 5 } });
});
afterAll(() => backend.close());

/**
 * Returns all data of the last user that is still on the phone: in tables, deleted rows, files and
 * secrets.
 */
async function findRemainingData({ database, hardware }: Phone) {
  const tables = await database.records<{ name: string }>(
    "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'",
  );
  const filled = [];
  for (const { name } of tables) {
    if ((await database.records(`SELECT 1 FROM "${name}" LIMIT 1`)).length > 0) filled.push(name);
  }
  // Deleted rows stay readable in free pages of the database file, so a sign-out must leave none.
  const [pages] = await database.records<{ freelist_count: number }>('PRAGMA freelist_count');
  const { files, secrets } = hardware.current;
  const filesWithEmail = [...files]
    .filter(([, text]) => text.includes(owner.email))
    .map(([name]) => name);
  return { filled, deleted: pages?.freelist_count, filesWithEmail, secrets: [...secrets.keys()] };
}

// Numbers of file, database and network accesses after which the test kills the app. The tables are
// empty after about 57 accesses, and the sign-out ends after 67.
test.each([0, 20, 40, 54, 55, 56, 57, 58, 59, 60, 61, 62, 63, 64, 65, 66, 67, 68])(
  'after a sign-out that was killed after %i steps, the user is signed out completely or not at all',
  async (steps) => {
    const phone = await startSyncedPhone(backend);
    phone.hardware.killAfter(steps);
    const signOut = phone.store.dispatch(phone.logout()).catch(() => {});
    await Promise.race([signOut, phone.hardware.whenKilled()]);

    const next = await startPhone(backend.apiUrl, phone.hardware.current);
    if (next.store.getState().user.token) {
      // The user is still signed in, so a sync must work.
      await sync(next, true);
      expect(next.store.getState().user.userInfo?.email).toBe(owner.email);
      expect(next.store.getState().sync.syncSuccess).toBe(true);
      expect(await next.AnimalManager.all()).not.toEqual([]);
    } else {
      expect(await findRemainingData(next)).toEqual({
        filled: [],
        deleted: 0,
        filesWithEmail: [],
        secrets: [],
      });
    }
  },
);

/**
 * Makes SQLite report a full disk for statements that contain `statement`. Returns a function that
 * ends these errors.
 */
function failStatements({ hardware }: Phone, statement: string) {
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

test('records that are added after a sign-out on a full phone survive restarts', async () => {
  const phone = await startSyncedPhone(backend);
  // Simulates a sign-out while the disk is full: the app can empty the tables, but SQLite has no
  // space for VACUUM.
  const stopFailing = failStatements(phone, 'VACUUM');
  await phone.store.dispatch(phone.logout());
  await signIn(phone);
  phone.hardware.setConnected(false);
  await phone.addTask(fence);
  const full = await startPhone(backend.apiUrl, phone.hardware.current);
  expect(await full.findUnsentRecords()).toHaveLength(1);
  stopFailing();
  const again = await startPhone(backend.apiUrl, phone.hardware.current);
  expect(again.store.getState().user.token).toBeTruthy();
  expect(await again.findUnsentRecords()).toHaveLength(1);
  expect(await again.database.records('PRAGMA freelist_count')).toEqual([{ freelist_count: 0 }]);
});

test('if a sign-out can’t delete the data, the user stays signed in and sees an alert', async () => {
  const phone = await startSyncedPhone(backend);
  const stopFailing = failStatements(phone, 'COMMIT');
  await phone.store.dispatch(phone.signOutOrShowAlert());
  expect(phone.hardware.current.alerts).toMatchObject([
    { text: expect.stringMatching(/still signed in.*free space/) },
  ]);
  stopFailing();
  await sync(phone, true);
  expect(phone.store.getState().sync.syncSuccess).toBe(true);
  expect(await phone.AnimalManager.all()).not.toEqual([]);
});
