import { startSyncedPhone } from '../helpers/phone';
import { waitForSync, waitUntil } from '../helpers/runningApp';
import { setTimeZone } from '../helpers/timeZones';
import { expectSameRecords } from '../sync/expectConsistent';
import { allKinds, fillInActivity, recordActivity, saveActivity } from './activities';
import { onBothPhones, openPhone, startTestServer } from './fixtures';
import { type Phone, signIn } from './phoneProcess';

beforeAll(() => setTimeZone('America/Denver'));
afterAll(() => setTimeZone());

const waiting = (phone: Phone) =>
  phone.sql('SELECT id FROM batches WHERE sv_id = 0 UNION SELECT id FROM finance WHERE sv_id = 0');

/** Asks for a sync of its own, and waits until it has succeeded. */
async function syncNow(phone: Phone) {
  await waitForSync({ page: phone });
  await phone.evaluate(() => {
    const { ranch } = globalThis as never as { ranch: { store: { dispatch(deed: object): void } } };
    ranch.store.dispatch({ type: 'SYNC_RESET' });
  }, null);
  await phone.tap('Sync Now');
  await waitForSync({ page: phone });
}

/** What a sale touches. */
const sales = (phone: Phone) =>
  Promise.all(
    ['batches', 'saleManagementActivity', 'finance', "animal WHERE animalStatus = 'Sold'"].map(
      async (rows) => (await phone.sql(`SELECT count(*) AS count FROM ${rows}`))[0]?.count,
    ),
  );

test('two people record everything that there is, with and without a line, and nothing is lost', async () => {
  const backend = await startTestServer();
  const phones = await onBothPhones(async (os) => {
    const first = openPhone(backend, { os });
    await signIn(first);
    await waitForSync({ page: first });
    const half = (rest: number) => allKinds.filter((_, at) => at % 2 === rest);
    const [online, offline] = os === 'ios' ? [half(0), half(1)] : [half(1), half(0)];

    for (const kind of online) await recordActivity(first, kind);
    await first.setOnline(false);
    for (const kind of offline) await recordActivity(first, kind);

    // The battery is empty in the middle of a save.
    const before = await sales(first);
    await fillInActivity(first, 'sale');
    await first.changeState({ killAtStatement: /^INSERT INTO "?finance/i });
    await saveActivity(first, 'sale').catch(() => {});
    await first.ended;
    const phone = openPhone(backend, { ...first.setup, online: false });
    await phone.waitForText('Green Valley Dairy');
    expect(await sales(phone)).toEqual(before);
    await recordActivity(phone, 'sale');

    await phone.setOnline(true);
    await waitUntil(async () => (await waiting(phone)).length === 0);
    return phone;
  });

  for (let round = 0; round < 2; round++) for (const phone of phones) await syncNow(phone);
  const { database } = await startSyncedPhone(backend);
  for (const phone of phones) await expectSameRecords({ records: phone.sql }, database);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});
