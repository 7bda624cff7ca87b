import { type Chance, chance } from '../../backend/demo/random';
import { type Backend, startBackend } from '../../backend/server';
import { owner, type Phone, startPhone } from '../phone';
import { expectAgreement } from './agreement';
import { deeds, type Told } from './deeds';

/**
 * Each stands for one history; a failure names it, and `-t 'history 7'` lives it again. HISTORIES=500
 * in the environment tries more of them.
 */
const SEEDS = Array.from({ length: Number(process.env.HISTORIES ?? 24) }, (_, at) => at + 1);
const STEPS = 16;
/** About as many touches of the phone's memory, and requests, as one sync needs. */
const ONE_SYNC = 150;

let backend: Backend;

beforeAll(async () => {
  backend = await startBackend({ ranch: 'empty' });
  // What goes wrong on purpose is told in the log.
  for (const way of ['log', 'warn'] as const) jest.spyOn(console, way).mockImplementation();
});
afterAll(() => backend.close());

const refusal = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };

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
function troubles(luck: Chance) {
  const [path, times] = [luck.one(PATHS), luck.whole(1, 6)];
  return luck.one([
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'answer' as const },
    { path, times, drop: 'request' as const },
    { path, times, body: refusal },
    { path, times, status: 500, body: 'Internal error' },
  ]);
}

/** Somebody with a phone, who starts the application again when it was killed. */
class Holder {
  constructor(public phone: Phone) {}

  async use(work: (phone: Phone) => Promise<unknown>): Promise<void> {
    const { phone } = this;
    await Promise.race([work(phone).catch(() => {}), phone.hardware.death()]);
    await this.wake();
  }

  /** Signed in, unless there is no connection. */
  async wake(): Promise<void> {
    const { killed, current } = this.phone.hardware;
    if (killed) this.phone = await startPhone(backend.apiUrl, current);
    const { store, login } = this.phone;
    const signsIn = !store.getState().user.token && current.connected;
    if (signsIn) await this.use(() => store.dispatch(login(owner)));
  }

  sync = () => this.use(({ store, sync }) => sync(store.dispatch, false));

  /** Signs out in the middle of a sync, and comes back. */
  leave = () =>
    this.use(async ({ store, sync, leaveSession }) => {
      const running = sync(store.dispatch, false);
      await store.dispatch(leaveSession());
      await running;
    });
}

async function live(seed: number) {
  const luck = chance(seed);
  const told: Told[] = [];
  backend.faults([]);
  backend.reset({ animals: 5, activities: 5 });
  const holders = [
    new Holder(await startPhone(backend.apiUrl)),
    new Holder(await startPhone(backend.apiUrl)),
  ];
  for (const holder of holders) await holder.wake();

  for (let step = 1; step <= STEPS; step++) {
    const holder = luck.one(holders);
    const { hardware } = holder.phone;
    if (luck.happens(0.2)) hardware.killAfter(luck.whole(0, ONE_SYNC));
    if (luck.happens(0.6)) backend.faults([troubles(luck)]);
    if (luck.happens(0.15)) backend.expireTokens();
    if (luck.happens(0.2)) hardware.connect(luck.happens(0.5));
    if (luck.happens(0.05)) await holder.leave();
    else if (luck.happens(0.4)) await holder.sync();
    else await holder.use((phone) => luck.one(deeds)(phone, luck, `${seed}.${step}`, told));
  }

  backend.faults([]);
  for (const holder of holders) {
    holder.phone.hardware.killAfter(Number.POSITIVE_INFINITY);
    holder.phone.hardware.connect(true);
    await holder.wake();
  }
  for (let round = 0; round < 2; round++) for (const holder of holders) await holder.sync();
  return { told, phones: holders.map(({ phone }) => phone) };
}

test.each(SEEDS)('history %i', async (seed) => {
  const { told, phones } = await live(seed);
  await expectAgreement(backend, phones, told);
});
