import type { Preference } from '@/database/tables/jsonColumnContents';
import { type Backend, startBackend } from '../../../backend/server';
import { startProxy } from '../../../tests/helpers/networkProxy';
import { type Phone, startSyncedPhone, sync } from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'empty' });
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
});
afterEach(() => backend.close());

const storedPreferences = (on = phone) =>
  on.store.getState().userPreferences.userPreferences?.userPreferences;
const currency = (on = phone) =>
  storedPreferences(on)?.find(({ fieldKey }) => fieldKey === 'CurrencyUnit')?.fieldValue;

const choose = (fieldValue: string, on = phone, key = 'CurrencyUnit') => {
  const chosen = (storedPreferences(on) as Preference[]).map((preference) =>
    preference.fieldKey === key ? { ...preference, fieldValue } : preference,
  );
  return on.store.dispatch(on.updateUserPreferences(chosen));
};

test('a changed preference is stored and sent at once, and reaches the other phone', async () => {
  const before = storedPreferences();
  await choose('6');
  expect(currency()).toBe('6');
  expect(await phone.findUnsentRecords()).toEqual([]);
  await sync(other);
  expect(currency(other)).toBe('6');
  expect(storedPreferences(other)).toHaveLength(before?.length ?? 0);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});

test('changes made offline are applied to the current preferences, which are sent as a whole', async () => {
  phone.hardware.setConnected(false);
  await choose('6');
  await choose('2', phone, 'WeightUnit');
  await choose('4', other, 'AreaUnit');
  phone.hardware.setConnected(true);
  await sync(phone);
  const sent = backend
    .requests()
    .findLast(({ method, path }) => method === 'POST' && path === '/account/ranch/preferences');
  expect(sent?.body).toEqual([
    { fieldKey: 'WeightUnit', fieldValue: '2' },
    { fieldKey: 'AreaUnit', fieldValue: '4' },
    { fieldKey: 'CurrencyUnit', fieldValue: '6' },
    { fieldKey: 'AllowDuplicateEarTag', fieldValue: '0' },
    { fieldKey: 'EarTagEditable', fieldValue: '1' },
    { fieldKey: 'EIDEditable', fieldValue: '1' },
  ]);
});

const REJECTION = {
  body: { statusCode: 400, success: false, message: 'No', errors: ['Not in euros.'] },
};

test.each([
  ['made offline', false, { drop: 'request' as const }, undefined],
  ['whose response was lost', true, { drop: 'answer' as const }, undefined],
  ['during an error of the server', true, { status: 500 }, undefined],
  ['that the server rejects with a message', true, REJECTION, 'Not in euros.'],
])('a change %s is kept by pulls until it was sent', async (_, connected, fault, why) => {
  const faults = [{ path: '/account/ranch/preferences', method: 'POST', ...fault }];
  backend.faults(faults);
  phone.hardware.setConnected(connected);
  expect(await choose('6').catch(({ message }) => message)).toBe(why);
  phone.hardware.setConnected(true);
  backend.faults([]);
  await choose('7', other);
  backend.faults(faults);
  await sync(phone);
  expect(currency()).toBe('6');
  backend.faults([]);
  await sync(phone);
  await sync(other);
  expect([currency(), currency(other)]).toEqual(['6', '6']);
  expect(await phone.findUnsentRecords()).toEqual([]);
});

test('a change made while another one is being sent is sent, too', async () => {
  backend.faults([{ path: '/account/ranch/preferences', method: 'POST', delayMs: 100 }]);
  const first = choose('6');
  while (currency() !== '6') await new Promise((resolve) => setTimeout(resolve, 5));
  await Promise.all([first, choose('8')]);
  await sync(other);
  expect([currency(), currency(other)]).toEqual(['8', '8']);
});

test('a response that is older than a change does not undo it', async () => {
  const meanwhile: (() => Promise<void>)[] = [];
  const road = await startProxy(backend, async ({ url, forward }) => {
    const answer = await forward();
    if (url.pathname.endsWith('/ranch/preferences')) await meanwhile.pop()?.();
    return answer;
  });
  const here = await startSyncedPhone(road);
  meanwhile.push(() => choose('6', here));
  await sync(here);
  road.close();
  expect(currency(here)).toBe('6');
});

test('without a response the user waits only two seconds, and the change is sent later', async () => {
  backend.faults([{ path: '/account/ranch/preferences', method: 'POST', delayMs: 4000 }]);
  await choose('6');
  const sent = backend.requests().findLast(({ path }) => path === '/account/ranch/preferences');
  expect(sent).toMatchObject({ method: 'POST', status: 0 });
  expect(currency()).toBe('6');
  expect(await phone.findUnsentRecords()).toHaveLength(1);
  backend.faults([]);
  await sync(phone);
  await sync(other);
  expect([currency(), currency(other)]).toEqual(['6', '6']);
  expect(await phone.findUnsentRecords()).toEqual([]);
});

test('a failed pull does not change the preferences', async () => {
  const before = storedPreferences();
  backend.faults([{ path: '/account/ranch/preferences', body: REJECTION.body }]);
  await sync(phone);
  expect(storedPreferences()).toEqual(before);
});
