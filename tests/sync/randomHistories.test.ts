import {
  createApiClient,
  createSignedInClient as signInToServer,
} from '../../backend/apiClientForTests';
import { createSeededRandom, type SeededRandom } from '../../backend/demo/seededRandom';
import { type Backend, startBackend } from '../../backend/server';
import { owner, type Phone, signIn, startPhone } from '../helpers/phone';
import { withClockAhead } from '../helpers/runWithClockAhead';
import { setTimeZone } from '../helpers/timeZones';
import { forgetEditsLostByRequests, resetEdits } from './editFieldsAndFindLostEdits';
import { expectConsistent, expectNoUnsentOrDuplicates } from './expectConsistent';
import { addValidMovementsAfterRejected, randomActions, type SavedRecord } from './randomActions';

/**
 * The app requests only 7 records per page in this test, so that it has to pull several pages of
 * each list.
 */
jest.mock('@/constants/sync', () => ({
  ...jest.requireActual('@/constants/sync'),
  ITEM_PER_PAGE: 7,
}));

/**
 * Each seed creates one random history of user actions and faults. To repeat a failed one, run Jest
 * with `-t 'history 7$'`. The environment variable HISTORIES sets the number of histories, FROM the
 * first seed, and STEPS the length of each history.
 */
const { HISTORIES = 16, FROM = 1, STEPS = 16 } = process.env;
const SEEDS = Array.from({ length: Number(HISTORIES) }, (_, at) => Number(FROM) + at);
/** The approximate number of file, database and network accesses during one sync. */
const ACCESSES_PER_SYNC = 400;
const HOUR = 60 * 60 * 1000;

let backend: Backend;

beforeAll(async () => {
  setTimeZone('America/Denver');
  backend = await startBackend({ ranch: 'empty' });
  // Hides the log messages about the simulated faults.
  for (const method of ['log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
});
afterAll(async () => {
  await backend.close();
  setTimeZone();
});

const rejection = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };

/** The response of a server that has processed a request but fails afterwards. */
const errorAfterProcessing = { ...rejection, statusCode: 500, errors: ['Something broke'] };

const FAULT_PATHS = [
  '*',
  '/animals',
  '/animals/add',
  '/activities/*',
  '/activities/*',
  '/finance/*',
  '/task/*',
  '/enums/*',
];

/**
 * Picks a random fault of the connection or the server for the next requests. Lost responses are
 * the most frequent fault, because they are the hardest for the app to handle.
 */
function pickFault(random: SeededRandom) {
  const [path, times] = [random.pickOne(FAULT_PATHS), random.whole(1, 6)];
  return random.pickOne([
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'request' as const },
    { path, times, body: rejection, acceptsRepeated: true as const },
    { path, times, status: 500, body: 'Internal error' },
    { path, times, status: 500, body: errorAfterProcessing, worked: true as const },
    { path, method: 'POST', times, repeats: true as const },
    { path, times, delayMs: random.whole(1, 30) },
    { path: '/activities/*', method: 'POST', times, entries: random.whole(0, 2) },
  ]);
}

type PhoneAction = (phone: Phone) => Promise<unknown>;

/** A user with a phone. If the app is killed, the user starts it again. */
class PhoneUser {
  /** The number of milliseconds by which the phone's clock is ahead of the real time. */
  clockOffset = 0;

  constructor(
    public phone: Phone,
    private readonly credentials: typeof owner,
  ) {}

  /**
   * Runs all actions on the user's phone at the same time, until they finish or the app is killed.
   */
  async run(...actions: PhoneAction[]): Promise<void> {
    const { phone } = this;
    const start = (action: PhoneAction) =>
      withClockAhead(this.clockOffset, () => action(phone).catch(() => {}));
    const all = Promise.all(actions.map(start));
    await Promise.race([all, phone.hardware.whenKilled()]);
    await this.resume();
  }

  /**
   * Restarts the app if it was killed, and signs in again if necessary and if the phone is online.
   */
  async resume(): Promise<void> {
    const { killed, current } = this.phone.hardware;
    if (killed) this.phone = await startPhone(backend.apiUrl, current);
    // The app shows an alert when the session has expired. The user then signs out and in again.
    const hasExpired = current.alerts.splice(0).length > 0;
    if (hasExpired)
      await this.run(({ store, signOutKeepingRecords: signOut }) => store.dispatch(signOut()));
    const mustSignIn = !this.phone.store.getState().user.token && current.connected;
    if (mustSignIn) await this.run((phone) => signIn(phone, this.credentials));
  }
}

const sync: PhoneAction = ({ store, sync }) => {
  store.dispatch({ type: 'SYNC_RESET' });
  return sync(store.dispatch, false);
};

/** Signs out during a sync. `resume` signs in again afterwards. */
const signOutDuringSync: PhoneAction = async ({ store, sync, signOutKeepingRecords: signOut }) => {
  const running = sync(store.dispatch, false);
  await store.dispatch(signOut());
  await running;
};

/**
 * Invites a worker to the owner's ranch, accepts the invitation and returns the worker's
 * credentials.
 */
async function addWorker(fullName: string, email: string) {
  const ownerApi = await signInToServer(backend);
  const worker = { fullName, email, role: 2, languageId: 1 };
  await ownerApi.post('/account/add/worker/apps-flyer-v2', worker);
  const invitation = new URL(backend.mails().at(-1)?.link ?? '').searchParams;
  const response = await createApiClient(backend.apiUrl).post('/account/worker/confirm', {
    password: owner.password,
    fullName,
    languageId: 1,
    token: invitation.get('token'),
    userId: Number(invitation.get('userId')),
  });
  expect(response.errors).toEqual([]);
  return { ...owner, email };
}

/** Resets the server and signs in the owner and a worker, each on a new phone. */
async function startUsers() {
  backend.faults([]);
  backend.reset({ animals: 5, activities: 5 });
  resetEdits();
  const logins = [owner, await addWorker('Maria Santos', 'maria@example.com')];
  const users = await Promise.all(
    logins.map(async (login) => new PhoneUser(await startPhone(backend.apiUrl), login)),
  );
  for (const user of users) await user.resume();
  return { logins, users };
}

/** Ends all faults and syncs all phones until no unsent records are left. */
async function syncAllPhones(users: PhoneUser[]) {
  backend.faults([]);
  for (const user of users) {
    user.phone.hardware.killAfter(Number.POSITIVE_INFINITY);
    user.phone.hardware.setConnected(true);
    await user.resume();
  }
  for (const user of users) await user.run(sync);
  for (const user of users) await user.run(addValidMovementsAfterRejected);
  // Syncs several times, because the server accepts a rejected movement only after it has received
  // the movement that replaces it.
  for (let round = 0; round < 3; round++) for (const user of users) await user.run(sync);
  return users.map(({ phone }) => phone);
}

async function runHistory(seed: number) {
  const random = createSeededRandom(seed);
  const savedRecords: SavedRecord[] = [];
  const { logins, users } = await startUsers();
  for (const user of users) user.clockOffset = random.pickOne([0, 0, -5 * HOUR, 26 * HOUR]);

  for (let step = 1; step <= Number(STEPS); step++) {
    const { hardware } = random.pickOne(users).phone;
    if (random.happens(0.2)) hardware.killAfter(random.whole(0, ACCESSES_PER_SYNC));
    if (random.happens(0.6)) backend.faults([pickFault(random)]);
    if (random.happens(0.15)) backend.expireTokens();
    if (random.happens(0.2)) hardware.setConnected(random.happens(0.5));

    const actions = users.map((): PhoneAction[] => []);
    const count = random.happens(0.5) ? 1 : random.whole(2, 5);
    for (let at = 0; at < count; at++) {
      const actionRandom = createSeededRandom(random.whole(0, 2 ** 31));
      const randomAction = random.pickOne(randomActions);
      const action: PhoneAction = (phone) =>
        randomAction(phone, actionRandom, `${seed}.${step}.${at}`, savedRecords);
      random
        .pickOne(actions)
        .push(random.happens(0.05) ? signOutDuringSync : random.happens(0.4) ? sync : action);
    }
    const phones = users.map(({ phone }) => phone);
    const lastRequest = backend.requests().at(-1)?.number;
    await Promise.all(users.map((user, at) => user.run(...(actions[at] ?? []))));
    forgetEditsLostByRequests(backend.requests(lastRequest));
    // Checks the phone only after a sync without other actions, because actions during a sync can
    // leave unsent records.
    const [firstAction] = actions.flat();
    if (count > 1 || firstAction !== sync) continue;
    const syncedPhone = phones[actions.findIndex(({ length }) => length > 0)];
    if (syncedPhone && !syncedPhone.hardware.killed && syncedPhone.store.getState().sync.syncIcon) {
      syncedPhone.hardware.killAfter(Number.POSITIVE_INFINITY);
      await expectNoUnsentOrDuplicates(syncedPhone, savedRecords);
    }
  }

  return { savedRecords, phones: await syncAllPhones(users), logins };
}

test.each(SEEDS)('history %i', async (seed) => {
  const { savedRecords, phones, logins } = await runHistory(seed);
  await expectConsistent(backend, phones, savedRecords, logins);
});

/**
 * Returns true if the app shows that everything is synced, or lists the records that the server
 * rejected.
 */
const showsSyncResult = ({ store }: Phone) => {
  const { syncIcon, refused } = store.getState().sync;
  return syncIcon || Object.values(refused).flat().length > 0;
};

test.each(SEEDS.slice(0, 4))('two users, one day offline (%i)', async (seed) => {
  const random = createSeededRandom(seed);
  const savedRecords: SavedRecord[] = [];
  const { logins, users } = await startUsers();
  for (const user of users) await user.run(sync);
  for (const { phone } of users) phone.hardware.setConnected(false);
  for (let hour = 1; hour <= 12; hour++) {
    for (const [at, user] of users.entries()) {
      await user.run((phone) =>
        random.pickOne(randomActions)(phone, random, `${seed}.${hour}.${at}`, savedRecords),
      );
    }
  }
  for (const { phone } of users) phone.hardware.setConnected(true);
  // At the end of the day, the phones are online again, but every fifth response is lost.
  backend.faults([{ path: '*', every: 5, drop: 'answer' }]);
  for (let round = 0; round < 8; round++) for (const user of users) await user.run(sync);
  expect(users.map(({ phone }) => showsSyncResult(phone))).toEqual([true, true]);
  await expectConsistent(backend, await syncAllPhones(users), savedRecords, logins);
});
