import { setTimeout } from 'node:timers/promises';
import type { Finance } from '@/store/recordTypes';
import { type Backend, startBackend } from '../../../backend/server';
import { startProxy } from '../../../tests/helpers/networkProxy';
import {
  owner,
  type Phone,
  startPhone,
  startSyncedPhone,
  sync,
} from '../../../tests/helpers/phone';
import { createFinanceRecordOfActivity } from './financeRecordOfActivity';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
});
afterAll(() => backend.close());
afterEach(() => backend.faults([]));

const ADD = '/finance/add-edit';
const CHECK = '/common/offline-sync-check';
const EXPENSE = 2;
const rejection = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };

const expense = (notes: string, own: object = {}) => ({
  amount: 12.5,
  financeTypeId: EXPENSE,
  financeType: 'Expense',
  financeDetails: 'Cattle Feed',
  financeDetailId: 7,
  notes,
  recordDate: '2026-03-05T15:30:00',
  paymentDate: '2026-03-09T15:30:00',
  administrator: phone.store.getState().user.userInfo?.fullName,
  ...own,
});
const addExpense = (notes: string, own?: object, on = phone) =>
  on.store.dispatch(on.addNewFinance(expense(notes, own)));

const findByNotes = async (notes: string, on = phone) =>
  (await on.getFilter({})).filter((record) => record.notes === notes);
const withoutLocalValues = (records: Finance[]) =>
  records
    .map(({ id, created_at, updated_at, ...values }) => values)
    .sort((one, other) => one.sv_id - other.sv_id);

/**
 * Expects that both simulated phones have `count` finance records with these notes, with server ids
 * and equal values.
 */
async function expectOnBothPhones(notes: string, count: number) {
  expect(await phone.findUnsentRecords()).toEqual([]);
  await sync(other);
  const here = withoutLocalValues(await findByNotes(notes));
  expect(here).toHaveLength(count);
  expect(here.every(({ sv_id }) => sv_id > 0)).toBe(true);
  expect(withoutLocalValues(await findByNotes(notes, other))).toEqual(here);
}

/**
 * Waits until the simulated server has received `count` requests, by default for adding a finance
 * record. Only requests after the first `before` requests count.
 */
async function waitForRequests(count = 1, before = backend.requests().length, address = ADD) {
  const newRequests = () => backend.requests().slice(before);
  while (newRequests().filter(({ path }) => path === address).length < count) {
    await setTimeout(1);
  }
}

test.each([
  ['is sent', []],
  ['that was rejected is sent again', [{ times: 4, body: rejection }]],
  ['whose request was lost is sent again', [{ drop: 'request' as const }]],
  ['whose response was lost is stored once', [{ drop: 'answer' as const }]],
  [
    'whose request ended in a gateway error is sent again',
    [{ times: 4, status: 502, body: 'Bad gateway' }],
  ],
])('a finance record %s', async (title, faults) => {
  // Two equal finance records, as if the user had bought the same thing twice within a second.
  await addExpense(title);
  await addExpense(title);
  backend.faults(faults.map((fault) => ({ path: ADD, times: 2, ...fault })));
  await sync(phone);
  expect(phone.store.getState().sync.syncIconError).toBe(faults.length > 0);
  await sync(phone);
  await expectOnBothPhones(title, 2);
  const [record] = await findByNotes(title, other);
  expect(new Date(record?.paymentDate ?? 0).toDateString()).toBe('Mon Mar 09 2026');
});

test('of two equal records, one whose request was lost is not confused with the other', async () => {
  await addExpense('alike');
  await addExpense('alike');
  // The simulated server rejects the first expense and accepts the second expense. When the app
  // sends the first expense again, the connection breaks.
  backend.faults([
    { path: ADD, times: 1, body: rejection },
    { path: ADD, times: 1, delayMs: 50 },
  ]);
  const before = backend.requests().length;
  const running = sync(phone);
  await waitForRequests(2, before);
  backend.faults([{ path: ADD, times: 1, drop: 'request' }]);
  await running;
  await sync(phone);
  await expectOnBothPhones('alike', 2);
});

test('a finance record counts only once in the balance during a sync with lost responses', async () => {
  const balance = async () => phone.getFinanceBalance(await phone.getCategoryTotals());
  for (const amount of [10.01, 20.02, 30.03]) await addExpense('counted', { amount });
  const expected = await balance();
  backend.faults([{ path: ADD, times: 2, drop: 'answer' }]);
  const balances = new Set<number>();
  let syncing = true;
  const watching = (async () => {
    while (syncing) balances.add(await balance());
  })();
  await sync(phone);
  await sync(phone);
  syncing = false;
  await watching;
  expect([...balances]).toEqual([expected]);
  await expectOnBothPhones('counted', 3);
});

test('after the app was killed, a record that the server has stored is not stored again', async () => {
  await addExpense('killed');
  backend.faults([{ path: ADD, times: 1, drop: 'answer', delayMs: 50 }]);
  const requested = waitForRequests();
  const dying = phone.pushUnsentRecords();
  await requested;
  phone.hardware.killAfter(0);
  await Promise.race([dying, phone.hardware.whenKilled(), setTimeout(200)]);
  phone = await startPhone(backend.apiUrl, phone.hardware.current);
  await phone.pushUnsentRecords();
  await sync(phone);
  await expectOnBothPhones('killed', 1);
});

test('after the app was killed, a record that the server was still storing is not stored again', async () => {
  await addExpense('stored late');
  const before = backend.requests().length;
  backend.faults([{ path: ADD, times: 1, delayMs: 1000 }]);
  const requested = waitForRequests();
  void phone.pushUnsentRecords();
  await requested;
  phone.hardware.killAfter(0);
  phone = await startPhone(backend.apiUrl, phone.hardware.current);
  await sync(phone);
  const first = () => backend.requests().slice(before)[0];
  while (!first()?.status) await setTimeout(20);
  await sync(phone);
  await expectOnBothPhones('stored late', 1);
});

test.each([500, 503, 200])(
  'a server error after a record was stored (HTTP %i) does not count as a rejection',
  async (status) => {
    const serverError = { statusCode: 500, success: false, message: 'Oh', errors: ['Oh'] };
    let errorsLeft = 1;
    const road = await startProxy(backend, async ({ url, forward }) => {
      const answer = await forward();
      if (!url.pathname.endsWith(ADD) || errorsLeft-- < 1) return answer;
      return { status, text: JSON.stringify(serverError) };
    });
    const here = await startSyncedPhone(road);
    await addExpense(`told as ${status}`, {}, here);
    await here.pushUnsentRecords();
    expect(Object.values(here.store.getState().sync.refused).flat()).toEqual([]);
    await sync(here);
    road.close();
    await sync(phone);
    await expectOnBothPhones(`told as ${status}`, 1);
  },
);

test('two records added within seconds are sent once each over a slow connection', async () => {
  backend.faults([{ path: ADD, delayMs: 100 }]);
  const push = () => phone.pushWithoutPull(phone.store.dispatch, false);
  await addExpense('first');
  const running = push();
  await addExpense('second');
  await Promise.all([running, push()]);
  await expectOnBothPhones('first', 1);
  await expectOnBothPhones('second', 1);
});

test('a record is sent after its new category and vendor, and refers to them', async () => {
  const { dispatch } = phone.store;
  const category = await dispatch(phone.addFinanceDetail('Fuel', EXPENSE));
  const { added: vendor } = await dispatch(phone.addNewCommonEnum('FinanceVendor', 'Smith'));
  await addExpense('tractor', {
    financeDetails: 'Fuel',
    financeDetailId: 0,
    financeDetailLocalId: category?.id,
    financeVendorLocalId: vendor.id,
  });
  const refused = [
    { path: '/finance/add-finance-details', body: rejection },
    { path: '/enums/view-or-create', body: rejection },
  ];
  for (const faults of [refused, refused.slice(0, 1)]) {
    backend.faults(faults);
    await sync(phone);
    expect(await findByNotes('tractor')).toMatchObject([
      { sv_id: 0, financeVendorLocalId: vendor.id },
    ]);
  }
  backend.faults([]);
  // A filter that contains the category's local id still finds the finance records after the
  // category got a server id.
  const filtered = async () =>
    (await phone.getFilter({ INCOME_EXPENSE_DETAIL: category?.id })).map(({ notes }) => notes);
  expect(await filtered()).toEqual(['tractor']);
  await sync(phone);
  expect(await filtered()).toEqual(['tractor']);
  await expectOnBothPhones('tractor', 1);
  await sync(phone);
  expect(await filtered()).toEqual(['tractor']);
  const [record] = await findByNotes('tractor', other);
  const vendors = await other.getEnumData('FinanceVendor');
  expect(vendors.find(({ sv_id }) => sv_id === record?.financeVendorId)?.name).toBe('Smith');
  const details = await other.getFinanceDetails(EXPENSE);
  expect(details.find(({ sv_id }) => sv_id === record?.financeDetailId)?.description).toBe('Fuel');
});

test('an expense whose category exists in other letter case is added to the existing category', async () => {
  const { dispatch } = phone.store;
  const category = await dispatch(phone.addFinanceDetail('cattle feed', EXPENSE));
  await addExpense('silage', {
    financeDetails: 'cattle feed',
    financeDetailId: 0,
    financeDetailLocalId: category?.id,
  });
  await phone.pushWithoutPull(dispatch, false);
  expect(await findByNotes('silage')).toMatchObject([
    { financeDetailId: 7, financeDetail: 'Cattle Feed' },
  ]);
});

test.each([
  ['at once', false],
  ['at the end of a running sync', true],
])('the name of a vendor is known after its record was sent %s', async (notes, syncing) => {
  const { dispatch, getState } = phone.store;
  if (syncing) {
    backend.faults([{ path: CHECK, delayMs: 200 }]);
    const pulling = waitForRequests(1, undefined, CHECK);
    void sync(phone);
    await pulling;
  }
  const { added } = await dispatch(phone.addNewCommonEnum('FinanceVendor', `Vendor ${notes}`));
  await addExpense(notes, { financeVendorLocalId: added.id });
  await phone.pushWithoutPull(dispatch, false);
  const [record] = await findByNotes(notes);
  const vendors = getState().commonEnum.commonEnum.FinanceVendor;
  expect(vendors?.find(({ sv_id }) => sv_id === record?.financeVendorId)?.name).toBe(added.name);
});

test('records can be deleted before, during and after they are sent', async () => {
  const { dispatch } = phone.store;
  await addExpense('sent');
  await sync(phone);
  await addExpense('shown as new');
  const stale = await findByNotes('shown as new');
  await sync(phone);
  await addExpense('unsent');
  await addExpense('kept');
  const chosen = [...(await findByNotes('sent')), ...stale, ...(await findByNotes('unsent'))];
  backend.faults([{ path: '/finance/delete', times: 1, body: rejection }]);
  await expect(dispatch(phone.deleteFinance(chosen))).rejects.toThrow('No');
  expect(await findByNotes('sent')).toHaveLength(1);
  await dispatch(phone.deleteFinance(chosen));
  await sync(phone);
  await expectOnBothPhones('sent', 0);
  await expectOnBothPhones('shown as new', 0);
  await expectOnBothPhones('unsent', 0);
  await expectOnBothPhones('kept', 1);
});

test.each([
  ['being sent', { delayMs: 100 }],
  ['without a response', { drop: 'answer' as const }],
])('a record that is deleted while it is %s stays deleted', async (notes, fault) => {
  await addExpense(notes);
  const chosen = await findByNotes(notes);
  backend.faults([{ path: ADD, times: 1, ...fault }]);
  const requested = waitForRequests();
  const sending = phone.pushUnsentRecords();
  await requested;
  await phone.store.dispatch(phone.deleteFinance(chosen));
  await sending;
  await sync(phone);
  await expectOnBothPhones(notes, 0);
});

test('a record that is deleted before its request starts is never sent', async () => {
  await addExpense('slow');
  await addExpense('regretted');
  backend.faults([{ path: ADD, times: 1, delayMs: 100 }]);
  const requested = waitForRequests();
  const sending = phone.pushUnsentRecords();
  await requested;
  await phone.store.dispatch(phone.deleteFinance(await findByNotes('regretted')));
  await sending;
  await expectOnBothPhones('regretted', 0);
  await expectOnBothPhones('slow', 1);
});

test.each([
  ['request', 'is not sent again', 0],
  ['answer', 'is shown again, because the server has it', 1],
] as const)(
  'a deleted record that the server rejects after a lost %s %s',
  async (drop, _, count) => {
    await addExpense(drop);
    backend.faults([{ path: ADD, drop }]);
    await phone.pushUnsentRecords();
    await phone.store.dispatch(phone.deleteFinance(await findByNotes(drop)));
    backend.faults([{ path: ADD, body: rejection }]);
    await sync(phone);
    await expectOnBothPhones(drop, count);
  },
);

test('a record whose response was lost can be deleted offline, and is then deleted everywhere', async () => {
  await addExpense('in doubt');
  backend.faults([{ path: ADD, times: 1, drop: 'answer' }]);
  await phone.pushUnsentRecords();
  phone.hardware.setConnected(false);
  await phone.store.dispatch(phone.deleteFinance(await findByNotes('in doubt')));
  expect(await phone.findUnsentRecords()).toHaveLength(1);
  phone.hardware.setConnected(true);
  await sync(phone);
  await expectOnBothPhones('in doubt', 0);
});

test.each([
  ['rejected', 'maria@example.com', { body: rejection }],
  ['lost', 'maria@example.com', { drop: 'request' as const }],
  ['lost on the owner’s other device', owner.email, { drop: 'request' as const }],
])(
  'two equal records of two phones are both stored, even if one request was %s at first',
  async (title, email, fault) => {
    await addExpense(title);
    backend.faults([{ path: ADD, times: 1, ...fault }]);
    await phone.pushUnsentRecords();
    const second = await startSyncedPhone(backend, { ...owner, email });
    await addExpense(title, {}, second);
    await sync(second);
    await sync(phone);
    await expectOnBothPhones(title, 2);
  },
);

test('the history shows the records that match the filters, latest first', async () => {
  const on = (day: string) => ({ recordDate: `${day}T12:00:00`, paymentDate: `${day}T12:00:00` });
  await addExpense('a', { ...on('2031-03-01'), financeDetailId: 6 });
  await addExpense('b', on('2031-03-05'));
  await addExpense('c', { ...on('2031-03-06'), paymentDate: '2031-04-01T00:00:00' });
  await addExpense('d', { ...on('2031-03-07'), financeTypeId: 1, financeType: 'Income' });
  const listNotes = async (filters: object) =>
    (await phone.getFilter(filters)).map(({ notes }) => notes).join('');
  const noon = (month: number, day: number) => new Date(2031, month - 1, day, 12).toISOString();
  const march = { RECORD_FROM: noon(3, 1), RECORD_TO: noon(3, 31) };
  expect(await listNotes(march)).toBe('dcba');
  expect(await listNotes({ RECORD_FROM: noon(3, 5) })).toBe('dcb');
  expect(await listNotes({ ...march, PAYMENT_DATE_TO: noon(3, 5) })).toBe('ba');
  expect(await listNotes({ ...march, FINANCE_TYPE: 1 })).toBe('d');
  expect(await listNotes({ ...march, INCOME_EXPENSE_DETAIL: 6 })).toBe('a');
  expect(await listNotes({ PAYMENT_DATE_FROM: noon(3, 5), PAYMENT_DATE_TO: noon(3, 6) })).toBe('b');
  // The first and the last second of a day belong to it. Servers store days as midnight.
  for (const time of ['2031-05-08T23:59:59', '2031-05-09T00:00:00', '2031-05-09T23:59:59'])
    await addExpense(time.slice(-8, -6), { recordDate: time, paymentDate: time });
  const day = noon(5, 9);
  expect(await listNotes({ RECORD_FROM: day, RECORD_TO: day })).toBe('2300');
  expect(await listNotes({ PAYMENT_DATE_FROM: day, PAYMENT_DATE_TO: day })).toBe('2300');
});

test('a sale at price 0 has a finance record, a breeding that cost nothing has none', () => {
  const payment = { amount: '0', date: new Date(), administrator: 'Ann Lee' };
  expect(createFinanceRecordOfActivity('sale', payment)).toMatchObject({ amount: 0 });
  expect(createFinanceRecordOfActivity('breeding', payment)).toBeUndefined();
});

test('the expense of an activity is added to its category in the language of the user', async () => {
  await phone.database.write((writer) =>
    writer.run("UPDATE financeDetail SET description = 'Alimento' WHERE sv_id = 7"),
  );
  await addExpense('hay');
  expect(await findByNotes('hay')).toMatchObject([{ financeDetail: 'Alimento' }]);
});
