import { synced, until } from '../helpers/inside';
import { freshPhone } from '../helpers/phone';
import { travel } from '../helpers/timeZones';
import { expectSameRecords } from '../sync/expectConsistent';
import { type Phone, signIn } from './phone';
import { eachPhone, openPhone, openRanch } from './ranch';
import { everyKind, fillIn, perform, save } from './work';

beforeAll(() => travel('America/Denver'));
afterAll(() => travel());

const waiting = (phone: Phone) =>
  phone.sql('SELECT id FROM batches WHERE sv_id = 0 UNION SELECT id FROM finance WHERE sv_id = 0');

/** Asks for a sync of its own, and waits until it has succeeded. */
async function syncNow(phone: Phone) {
  await synced({ page: phone });
  await phone.evaluate(() => {
    const { ranch } = globalThis as never as { ranch: { store: { dispatch(deed: object): void } } };
    ranch.store.dispatch({ type: 'SYNC_RESET' });
  }, null);
  await phone.tap('Sync Now');
  await synced({ page: phone });
}

/** What a sale touches. */
const sales = (phone: Phone) =>
  Promise.all(
    ['batches', 'saleManagementActivity', 'finance', "animal WHERE animalStatus = 'Sold'"].map(
      async (rows) => (await phone.sql(`SELECT count(*) AS count FROM ${rows}`))[0]?.count,
    ),
  );

test('two people record everything that there is, with and without a line, and nothing is lost', async () => {
  const backend = await openRanch();
  const phones = await eachPhone(async (os) => {
    const first = openPhone(backend, { os });
    await signIn(first);
    await synced({ page: first });
    const half = (rest: number) => everyKind.filter((_, at) => at % 2 === rest);
    const [online, offline] = os === 'ios' ? [half(0), half(1)] : [half(1), half(0)];

    for (const kind of online) await perform(first, kind);
    await first.connect(false);
    for (const kind of offline) await perform(first, kind);

    // The battery is empty in the middle of a save.
    const before = await sales(first);
    await fillIn(first, 'sale');
    await first.change({ endAt: /^INSERT INTO "?finance/i });
    await save(first, 'sale').catch(() => {});
    await first.ended;
    const phone = openPhone(backend, { ...first.setup, online: false });
    await phone.see('Green Valley Dairy');
    expect(await sales(phone)).toEqual(before);
    await perform(phone, 'sale');

    await phone.connect(true);
    await until(async () => (await waiting(phone)).length === 0);
    return phone;
  });

  for (let round = 0; round < 2; round++) for (const phone of phones) await syncNow(phone);
  const { database } = await freshPhone(backend);
  for (const phone of phones) await expectSameRecords({ records: phone.sql }, database);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});
