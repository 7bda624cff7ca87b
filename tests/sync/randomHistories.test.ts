import { createApiClient, signIn as open } from '../../backend/apiClient';
import { createSeededRandom, type SeededRandom } from '../../backend/demo/seededRandom';
import { type Backend, startBackend } from '../../backend/server';
import { withClock } from '../helpers/clocks';
import { owner, type Phone, signIn, startPhone } from '../helpers/phone';
import { setTimeZone } from '../helpers/timeZones';
import { expectConsistent, expectSynced } from './expectConsistent';
import { resetEdits } from './fieldEdits';
import { randomActions, replaceRejectedMovements, type SavedRecord } from './randomActions';

/** Small pages, so that every list has several. */
jest.mock('@/constants/pullPageSize', () => ({ ITEM_PER_PAGE: 7 }));

/**
 * Each stands for one history; a failure names it, and `-t 'history 7$'` lives it again. HISTORIES=500
 * in the environment tries more of them, FROM=1000 others, STEPS=40 longer ones.
 */
const { HISTORIES = 16, FROM = 1, STEPS = 16 } = process.env;
const SEEDS = Array.from({ length: Number(HISTORIES) }, (_, at) => Number(FROM) + at);
/** About as many touches of the phone's memory, and requests, as one sync needs. */
const ONE_SYNC = 400;
const HOUR = 60 * 60 * 1000;

let backend: Backend;

beforeAll(async () => {
  setTimeZone('America/Denver');
  backend = await startBackend({ ranch: 'empty' });
  // What goes wrong on purpose is told in the log.
  for (const way of ['log', 'warn'] as const) jest.spyOn(console, way).mockImplementation();
});
afterAll(async () => {
  await backend.close();
  setTimeZone();
});

const refusal = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };

/** What a back end says that has done the work and failed at its answer. */
const accident = { ...refusal, statusCode: 500, errors: ['Something broke'] };

const PATHS = [
  '*',
  '/animals',
  '/animals/add',
  '/activities/*',
  '/activities/*',
  '/finance/*',
  '/task/*',
];

/** What the line and the back end do to the next requests. Lost answers are the hardest. */
function troubles(random: SeededRandom) {
  const [path, times] = [random.pickOne(PATHS), random.whole(1, 6)];
  return random.pickOne([
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'request' as const },
    { path, times, body: refusal },
    { path, times, status: 500, body: 'Internal error' },
    { path, times, status: 500, body: accident, worked: true as const },
    { path, method: 'POST', times, repeats: true as const },
    { path, times, delayMs: random.whole(1, 30) },
    { path: '/activities/*', method: 'POST', times, entries: random.whole(0, 2) },
  ]);
}

type Work = (phone: Phone) => Promise<unknown>;

/** Somebody with a phone, who starts the application again when it was killed. */
class Holder {
  /** How many milliseconds the phone's clock is ahead. */
  ahead = 0;

  constructor(
    public phone: Phone,
    private readonly login: typeof owner,
  ) {}

  /** Does all of this at once. */
  async use(...works: Work[]): Promise<void> {
    const { phone } = this;
    const start = (work: Work) => withClock(this.ahead, () => work(phone).catch(() => {}));
    const all = Promise.all(works.map(start));
    await Promise.race([all, phone.hardware.whenKilled()]);
    await this.wake();
  }

  /** Signed in, unless there is no connection. */
  async wake(): Promise<void> {
    const { killed, current } = this.phone.hardware;
    if (killed) this.phone = await startPhone(backend.apiUrl, current);
    // Who reads that the session has expired signs in again.
    const hasExpired = current.alerts.splice(0).length > 0;
    if (hasExpired)
      await this.use(({ store, signOutKeepingRecords: leaveSession }) =>
        store.dispatch(leaveSession()),
      );
    const signsIn = !this.phone.store.getState().user.token && current.connected;
    if (signsIn) await this.use((phone) => signIn(phone, this.login));
  }
}

const sync: Work = ({ store, sync }) => {
  store.dispatch({ type: 'SYNC_RESET' });
  return sync(store.dispatch, false);
};

/** Signs out in the middle of a sync, and comes back. */
const leave: Work = async ({ store, sync, signOutKeepingRecords: leaveSession }) => {
  const running = sync(store.dispatch, false);
  await store.dispatch(leaveSession());
  await running;
};

/** Gives the owner company. */
async function hire(fullName: string, email: string) {
  const boss = await open(backend);
  const person = { fullName, email, role: 2, languageId: 1 };
  await boss.post('/account/add/worker/apps-flyer-v2', person);
  const invitation = new URL(backend.mails().at(-1)?.link ?? '').searchParams;
  const answer = await createApiClient(backend.apiUrl).post('/account/worker/confirm', {
    password: owner.password,
    fullName,
    languageId: 1,
    token: invitation.get('token'),
    userId: Number(invitation.get('userId')),
  });
  expect(answer.errors).toEqual([]);
  return { ...owner, email };
}

/** The owner and a worker, each with a phone that has never seen the ranch. */
async function arrive() {
  backend.faults([]);
  backend.reset({ animals: 5, activities: 5 });
  resetEdits();
  const logins = [owner, await hire('Maria Santos', 'maria@example.com')];
  const holders = await Promise.all(
    logins.map(async (login) => new Holder(await startPhone(backend.apiUrl), login)),
  );
  for (const holder of holders) await holder.wake();
  return { logins, holders };
}

/** Everybody has signal and goes on until nothing waits. */
async function settle(holders: Holder[]) {
  backend.faults([]);
  for (const holder of holders) {
    holder.phone.hardware.killAfter(Number.POSITIVE_INFINITY);
    holder.phone.hardware.setConnected(true);
    await holder.wake();
  }
  for (const holder of holders) await holder.use(sync);
  for (const holder of holders) await holder.use(replaceRejectedMovements);
  // The record that was refused goes out after the one that made it history.
  for (let round = 0; round < 3; round++) for (const holder of holders) await holder.use(sync);
  return holders.map(({ phone }) => phone);
}

async function live(seed: number) {
  const random = createSeededRandom(seed);
  const told: SavedRecord[] = [];
  const { logins, holders } = await arrive();
  for (const holder of holders) holder.ahead = random.pickOne([0, 0, -5 * HOUR, 26 * HOUR]);

  for (let step = 1; step <= Number(STEPS); step++) {
    const { hardware } = random.pickOne(holders).phone;
    if (random.happens(0.2)) hardware.killAfter(random.whole(0, ONE_SYNC));
    if (random.happens(0.6)) backend.faults([troubles(random)]);
    if (random.happens(0.15)) backend.expireTokens();
    if (random.happens(0.2)) hardware.setConnected(random.happens(0.5));

    const works = holders.map((): Work[] => []);
    const count = random.happens(0.5) ? 1 : random.whole(2, 5);
    for (let at = 0; at < count; at++) {
      const own = createSeededRandom(random.whole(0, 2 ** 31));
      const deed = random.pickOne(randomActions);
      const work: Work = (phone) => deed(phone, own, `${seed}.${step}.${at}`, told);
      random.pickOne(works).push(random.happens(0.05) ? leave : random.happens(0.4) ? sync : work);
    }
    const phones = holders.map(({ phone }) => phone);
    await Promise.all(holders.map((holder, at) => holder.use(...(works[at] ?? []))));
    // While others work, more may wait by now.
    const [alone] = works.flat();
    if (count > 1 || alone !== sync) continue;
    const synced = phones[works.findIndex(({ length }) => length > 0)];
    if (synced && !synced.hardware.killed && synced.store.getState().sync.syncIcon) {
      synced.hardware.killAfter(Number.POSITIVE_INFINITY);
      await expectSynced(synced, told);
    }
  }

  return { told, phones: await settle(holders), logins };
}

test.each(SEEDS)('history %i', async (seed) => {
  const { told, phones, logins } = await live(seed);
  await expectConsistent(backend, phones, told, logins);
});

/** What somebody reads who looks whether the day's work has arrived. */
const isTold = ({ store }: Phone) => {
  const { syncIcon, refused } = store.getState().sync;
  return syncIcon || Object.values(refused).flat().length > 0;
};

test.each(SEEDS.slice(0, 4))('two people, one day without signal (%i)', async (seed) => {
  const random = createSeededRandom(seed);
  const told: SavedRecord[] = [];
  const { logins, holders } = await arrive();
  for (const holder of holders) await holder.use(sync);
  for (const { phone } of holders) phone.hardware.setConnected(false);
  for (let hour = 1; hour <= 12; hour++) {
    for (const [at, holder] of holders.entries()) {
      await holder.use((phone) =>
        random.pickOne(randomActions)(phone, random, `${seed}.${hour}.${at}`, told),
      );
    }
  }
  for (const { phone } of holders) phone.hardware.setConnected(true);
  // They come home, to a line that loses every fifth answer.
  backend.faults([{ path: '*', every: 5, drop: 'answer' }]);
  for (let round = 0; round < 8; round++) for (const holder of holders) await holder.use(sync);
  expect(holders.map(({ phone }) => isTold(phone))).toEqual([true, true]);
  await expectConsistent(backend, await settle(holders), told, logins);
});
