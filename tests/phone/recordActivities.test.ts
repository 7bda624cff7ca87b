import { startSyncedPhone } from '../helpers/phone';
import { setTimeZone } from '../helpers/timeZones';
import { waitForSync, waitUntil } from '../helpers/waitUntilAndWaitForSync';
import { expectSameRecordsOnBothPhones } from '../sync/expectConsistent';
import { type Phone, signIn } from './phoneProcess';
import {
  allActivityKinds,
  openAndFillInActivityForm,
  recordActivity,
  tapSaveButton,
} from './recordActivities';
import { openPhone, runOnAndroidAndIos, startTestServer } from './startServersAndPhones';

beforeAll(() => setTimeZone('America/Denver'));
afterAll(() => setTimeZone());

const findPendingRecords = (phone: Phone) =>
  phone.sql('SELECT id FROM batches WHERE sv_id = 0 UNION SELECT id FROM finance WHERE sv_id = 0');

/** Starts a sync with the button and waits until it has succeeded. */
async function syncNow(phone: Phone) {
  await waitForSync({ page: phone });
  await phone.evaluate(() => {
    const { ranch } = globalThis as never as {
      ranch: { store: { dispatch(action: object): void } };
    };
    ranch.store.dispatch({ type: 'SYNC_RESET' });
  }, null);
  await phone.tap('Sync Now');
  await waitForSync({ page: phone });
}

/** Counts the rows of each table that a sale changes. */
const countSaleRows = (phone: Phone) =>
  Promise.all(
    ['batches', 'saleManagementActivity', 'finance', "animal WHERE animalStatus = 'Sold'"].map(
      async (rows) => (await phone.sql(`SELECT count(*) AS count FROM ${rows}`))[0]?.count,
    ),
  );

test('two phones record all kinds of activities online and offline, and no record is lost', async () => {
  const backend = await startTestServer();
  const phones = await runOnAndroidAndIos(async (os) => {
    const first = openPhone(backend, { os });
    await signIn(first);
    await waitForSync({ page: first });
    const everyOtherKind = (remainder: number) =>
      allActivityKinds.filter((_, at) => at % 2 === remainder);
    const [online, offline] =
      os === 'ios'
        ? [everyOtherKind(0), everyOtherKind(1)]
        : [everyOtherKind(1), everyOtherKind(0)];

    for (const kind of online) await recordActivity(first, kind);
    await first.setOnline(false);
    for (const kind of offline) await recordActivity(first, kind);

    // Kills the app while it saves a sale. After a restart, no part of this sale may be stored.
    const before = await countSaleRows(first);
    await openAndFillInActivityForm(first, 'sale');
    await first.changeState({ killAtStatement: /^INSERT INTO "?finance/i });
    await tapSaveButton(first, 'sale').catch(() => {});
    await first.ended;
    const phone = openPhone(backend, { ...first.setup, online: false });
    await phone.waitForText('Green Valley Dairy');
    expect(await countSaleRows(phone)).toEqual(before);
    await recordActivity(phone, 'sale');

    await phone.setOnline(true);
    await waitUntil(async () => (await findPendingRecords(phone)).length === 0);
    return phone;
  });

  for (let round = 0; round < 2; round++) for (const phone of phones) await syncNow(phone);
  const { database } = await startSyncedPhone(backend);
  for (const phone of phones) await expectSameRecordsOnBothPhones({ records: phone.sql }, database);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});
