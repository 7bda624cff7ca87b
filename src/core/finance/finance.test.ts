import { setTimeout } from 'node:timers/promises';
import type { Finance } from '@/store/rows';
import { type Backend, startBackend } from '../../../backend/server';
import { freshPhone, owner, type Phone, startPhone, sync } from '../../../tests/helpers/phone';
import { openRoad } from '../../../tests/helpers/weakRoad';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
  phone = await freshPhone(backend);
  other = await freshPhone(backend);
});
afterAll(() => backend.close());
afterEach(() => backend.faults([]));

const ADD = '/finance/add-edit';
const EXPENSE = 2;
const refusal = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };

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
const spend = (notes: string, own?: object, on = phone) =>
  on.store.dispatch(on.addNewFinance(expense(notes, own)));

const noted = async (notes: string, on = phone) =>
  (await on.getFilter({})).filter((record) => record.notes === notes);
const alike = (records: Finance[]) =>
  records
    .map(({ id, created_at, updated_at, ...told }) => told)
    .sort((one, other) => one.sv_id - other.sv_id);

/** So many records are on either side, and they say the same. */
async function expectOnBothPhones(notes: string, count: number) {
  expect(await phone.findUnsentRecords()).toEqual([]);
  await sync(other);
  const here = alike(await noted(notes));
  expect(here).toHaveLength(count);
  expect(here.every(({ sv_id }) => sv_id > 0)).toBe(true);
  expect(alike(await noted(notes, other))).toEqual(here);
}

/** Ends when the back end has heard of so many more records, before it answers. */
async function recordsSent(count = 1, before = backend.requests().length) {
  const heard = () => backend.requests().slice(before);
  while (heard().filter(({ path }) => path === ADD).length < count) {
    await setTimeout(1);
  }
}

test.each([
  ['arrives', []],
  ['that was refused is sent again', [{ times: 4, body: refusal }]],
  ['whose request was lost is sent again', [{ drop: 'request' as const }]],
  ['whose answer was lost arrives once', [{ drop: 'answer' as const }]],
  ['that met an accident is sent again', [{ times: 4, status: 502, body: 'Bad gateway' }]],
])('money %s', async (title, faults) => {
  // Two alike, as when the same was bought twice within a second.
  await spend(title);
  await spend(title);
  backend.faults(faults.map((fault) => ({ path: ADD, times: 2, ...fault })));
  await sync(phone);
  expect(phone.store.getState().sync.syncIconError).toBe(faults.length > 0);
  await sync(phone);
  await expectOnBothPhones(title, 2);
  const [record] = await noted(title, other);
  expect(new Date(record?.paymentDate ?? 0).toDateString()).toBe('Mon Mar 09 2026');
});

test('of two alike, the one that was lost is not taken for the other that arrived', async () => {
  await spend('alike');
  await spend('alike');
  // The first is refused, the second arrives, and then the first is tried again.
  backend.faults([
    { path: ADD, times: 1, body: refusal },
    { path: ADD, times: 1, delayMs: 50 },
  ]);
  const before = backend.requests().length;
  const running = sync(phone);
  await recordsSent(2, before);
  backend.faults([{ path: ADD, times: 1, drop: 'request' }]);
  await running;
  await sync(phone);
  await expectOnBothPhones('alike', 2);
});

test('money counts once at every moment of a sync whose answers are lost', async () => {
  const balance = async () => phone.getBalance(await phone.getCategoryTotals());
  for (const amount of [10.01, 20.02, 30.03]) await spend('counted', { amount });
  const right = await balance();
  backend.faults([{ path: ADD, times: 2, drop: 'answer' }]);
  const seen = new Set<number>();
  let syncing = true;
  const watching = (async () => {
    while (syncing) seen.add(await balance());
  })();
  await sync(phone);
  await sync(phone);
  syncing = false;
  await watching;
  expect([...seen]).toEqual([right]);
  await expectOnBothPhones('counted', 3);
});

test('a killed application does not send twice what had arrived', async () => {
  await spend('killed');
  backend.faults([{ path: ADD, times: 1, drop: 'answer', delayMs: 50 }]);
  const asked = recordsSent();
  const dying = phone.pushPendingRecords();
  await asked;
  phone.hardware.killAfter(0);
  await Promise.race([dying, phone.hardware.death(), setTimeout(200)]);
  phone = await startPhone(backend.apiUrl, phone.hardware.current);
  await phone.pushPendingRecords();
  await sync(phone);
  await expectOnBothPhones('killed', 1);
});

test('a killed application does not send twice what the back end was still storing', async () => {
  await spend('stored late');
  const before = backend.requests().length;
  backend.faults([{ path: ADD, times: 1, delayMs: 1000 }]);
  const asked = recordsSent();
  void phone.pushPendingRecords();
  await asked;
  phone.hardware.killAfter(0);
  phone = await startPhone(backend.apiUrl, phone.hardware.current);
  await sync(phone);
  const first = () => backend.requests().slice(before)[0];
  while (!first()?.status) await setTimeout(20);
  await sync(phone);
  await expectOnBothPhones('stored late', 1);
});

test.each([500, 503, 200])(
  'an accident of the back end after it has stored money (HTTP %i) refuses nothing',
  async (status) => {
    const accident = { statusCode: 500, success: false, message: 'Oh', errors: ['Oh'] };
    let accidents = 1;
    const road = await openRoad(backend, async ({ url, forward }) => {
      const answer = await forward();
      if (!url.pathname.endsWith(ADD) || accidents-- < 1) return answer;
      return { status, text: JSON.stringify(accident) };
    });
    const here = await freshPhone(road);
    await spend(`told as ${status}`, {}, here);
    await here.pushPendingRecords();
    expect(Object.values(here.store.getState().sync.refused).flat()).toEqual([]);
    await sync(here);
    road.close();
    await sync(phone);
    await expectOnBothPhones(`told as ${status}`, 1);
  },
);

test('two saves within seconds are sent once each, however slow the line', async () => {
  backend.faults([{ path: ADD, delayMs: 100 }]);
  const push = () => phone.pushNow(phone.store.dispatch, false);
  await spend('first');
  const running = push();
  await spend('second');
  await Promise.all([running, push()]);
  await expectOnBothPhones('first', 1);
  await expectOnBothPhones('second', 1);
});

test('a record waits for its new category and vendor, and then names them', async () => {
  const { dispatch } = phone.store;
  const category = await dispatch(phone.addFinanceDetail('Fuel', EXPENSE));
  const { added: vendor } = await dispatch(phone.addNewCommonEnum('FinanceVendor', 'Smith'));
  await spend('tractor', {
    financeDetails: 'Fuel',
    financeDetailId: 0,
    financeDetailLocalId: category?.id,
    financeVendorLocalId: vendor.id,
  });
  const refused = [
    { path: '/finance/add-finance-details', body: refusal },
    { path: '/enums/view-or-create', body: refusal },
  ];
  for (const faults of [refused, refused.slice(0, 1)]) {
    backend.faults(faults);
    await sync(phone);
    expect(await noted('tractor')).toMatchObject([{ sv_id: 0, financeVendorLocalId: vendor.id }]);
  }
  backend.faults([]);
  // Who filters by the category goes on seeing what belongs to it, here and from others.
  const filtered = async () =>
    (await phone.getFilter({ INCOME_EXPENSE_DETAIL: category?.id })).map(({ notes }) => notes);
  expect(await filtered()).toEqual(['tractor']);
  await sync(phone);
  expect(await filtered()).toEqual(['tractor']);
  await expectOnBothPhones('tractor', 1);
  await sync(phone);
  expect(await filtered()).toEqual(['tractor']);
  const [record] = await noted('tractor', other);
  const vendors = await other.getEnumData('FinanceVendor');
  expect(vendors.find(({ sv_id }) => sv_id === record?.financeVendorId)?.name).toBe('Smith');
  const details = await other.getFinanceDetails(EXPENSE);
  expect(details.find(({ sv_id }) => sv_id === record?.financeDetailId)?.description).toBe('Fuel');
});

test('deleted records are gone here and there; one that was never sent stays here', async () => {
  const { dispatch } = phone.store;
  await spend('sent');
  await sync(phone);
  await spend('shown as new');
  const stale = await noted('shown as new');
  await sync(phone);
  await spend('unsent');
  await spend('kept');
  const chosen = [...(await noted('sent')), ...stale, ...(await noted('unsent'))];
  backend.faults([{ path: '/finance/delete', times: 1, body: refusal }]);
  await expect(dispatch(phone.deleteFinance(chosen))).rejects.toThrow('No');
  expect(await noted('sent')).toHaveLength(1);
  await dispatch(phone.deleteFinance(chosen));
  await sync(phone);
  await expectOnBothPhones('sent', 0);
  await expectOnBothPhones('shown as new', 0);
  await expectOnBothPhones('unsent', 0);
  await expectOnBothPhones('kept', 1);
});

test.each([
  ['on its way', { delayMs: 100 }],
  ['without an answer', { drop: 'answer' as const }],
])('a record that is deleted while it is %s stays deleted', async (notes, fault) => {
  await spend(notes);
  const chosen = await noted(notes);
  backend.faults([{ path: ADD, times: 1, ...fault }]);
  const asked = recordsSent();
  const sending = phone.pushPendingRecords();
  await asked;
  await phone.store.dispatch(phone.deleteFinance(chosen));
  await sending;
  await sync(phone);
  await expectOnBothPhones(notes, 0);
});

test('a record that is deleted before its turn to be sent is never sent', async () => {
  await spend('slow');
  await spend('regretted');
  backend.faults([{ path: ADD, times: 1, delayMs: 100 }]);
  const asked = recordsSent();
  const sending = phone.pushPendingRecords();
  await asked;
  await phone.store.dispatch(phone.deleteFinance(await noted('regretted')));
  await sending;
  await expectOnBothPhones('regretted', 0);
  await expectOnBothPhones('slow', 1);
});

test('a record that may have arrived can be deleted offline, and is gone everywhere', async () => {
  await spend('in doubt');
  backend.faults([{ path: ADD, times: 1, drop: 'answer' }]);
  await phone.pushPendingRecords();
  phone.hardware.connect(false);
  await phone.store.dispatch(phone.deleteFinance(await noted('in doubt')));
  expect(await phone.findUnsentRecords()).toHaveLength(1);
  phone.hardware.connect(true);
  await sync(phone);
  await expectOnBothPhones('in doubt', 0);
});

test.each([
  ['refused', 'maria@example.com', { body: refusal }],
  ['lost', 'maria@example.com', { drop: 'request' as const }],
  ['lost on the owner’s other device', owner.email, { drop: 'request' as const }],
])(
  'the same is booked twice; one is %s at first, and none is missing',
  async (title, email, fault) => {
    await spend(title);
    backend.faults([{ path: ADD, times: 1, ...fault }]);
    await phone.pushPendingRecords();
    const second = await freshPhone(backend, { ...owner, email });
    await spend(title, {}, second);
    await sync(second);
    await sync(phone);
    await expectOnBothPhones(title, 2);
  },
);

test('the history shows what meets the filters, latest first', async () => {
  const on = (day: string) => ({ recordDate: `${day}T12:00:00`, paymentDate: `${day}T12:00:00` });
  await spend('a', { ...on('2031-03-01'), financeDetailId: 6 });
  await spend('b', on('2031-03-05'));
  await spend('c', { ...on('2031-03-06'), paymentDate: '2031-04-01T00:00:00' });
  await spend('d', { ...on('2031-03-07'), financeTypeId: 1, financeType: 'Income' });
  const shown = async (filters: object) =>
    (await phone.getFilter(filters)).map(({ notes }) => notes).join('');
  const noon = (month: number, day: number) => new Date(2031, month - 1, day, 12).toISOString();
  const march = { RECORD_FROM: noon(3, 1), RECORD_TO: noon(3, 31) };
  expect(await shown(march)).toBe('dcba');
  expect(await shown({ RECORD_FROM: noon(3, 5) })).toBe('dcb');
  expect(await shown({ ...march, PAYMENT_DATE_TO: noon(3, 5) })).toBe('ba');
  expect(await shown({ ...march, FINANCE_TYPE: 1 })).toBe('d');
  expect(await shown({ ...march, INCOME_EXPENSE_DETAIL: 6 })).toBe('a');
  expect(await shown({ PAYMENT_DATE_FROM: noon(3, 5), PAYMENT_DATE_TO: noon(3, 6) })).toBe('b');
});
