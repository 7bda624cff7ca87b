import type { Preference } from '@/database/tables/jsonTypes';
import { type Backend, startBackend } from '../../../backend/server';
import { freshPhone, type Phone, sync } from '../../../tests/helpers/phone';
import { openRoad } from '../../../tests/helpers/weakRoad';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'empty' });
  phone = await freshPhone(backend);
  other = await freshPhone(backend);
});
afterEach(() => backend.close());

const shown = (on = phone) => on.store.getState().userPreferences.userPreferences?.userPreferences;
const currency = (on = phone) =>
  shown(on)?.find(({ fieldKey }) => fieldKey === 'CurrencyUnit')?.fieldValue;

const choose = (fieldValue: string, on = phone, key = 'CurrencyUnit') => {
  const chosen = (shown(on) as Preference[]).map((preference) =>
    preference.fieldKey === key ? { ...preference, fieldValue } : preference,
  );
  return on.store.dispatch(on.updateUserPreferences(chosen));
};

test('a choice holds at once, is sent at once, and reaches the other phone', async () => {
  const before = shown();
  await choose('6');
  expect(currency()).toBe('6');
  expect(await phone.findUnsentRecords()).toEqual([]);
  await sync(other);
  expect(currency(other)).toBe('6');
  expect(shown(other)).toHaveLength(before?.length ?? 0);
  expect(backend.requests().flatMap(({ problems }) => problems)).toEqual([]);
});

test('changes made offline one after the other are applied to the newest list, which is sent whole', async () => {
  phone.hardware.connect(false);
  await choose('6');
  await choose('2', phone, 'WeightUnit');
  await choose('4', other, 'AreaUnit');
  phone.hardware.connect(true);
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

const REFUSED = {
  body: { statusCode: 400, success: false, message: 'No', errors: ['Not in euros.'] },
};

test.each([
  ['made offline', false, { drop: 'request' as const }, undefined],
  ['whose answer was lost', true, { drop: 'answer' as const }, undefined],
  ['that is refused, and says why,', true, REFUSED, 'Not in euros.'],
])('a choice %s stays through pulls until it has been sent', async (_, connected, fault, why) => {
  const trouble = [{ path: '/account/ranch/preferences', method: 'POST', ...fault }];
  backend.faults(trouble);
  phone.hardware.connect(connected);
  expect(await choose('6').catch(({ message }) => message)).toBe(why);
  phone.hardware.connect(true);
  backend.faults([]);
  await choose('7', other);
  backend.faults(trouble);
  await sync(phone);
  expect(currency()).toBe('6');
  backend.faults([]);
  await sync(phone);
  await sync(other);
  expect([currency(), currency(other)]).toEqual(['6', '6']);
  expect(await phone.findUnsentRecords()).toEqual([]);
});

test('a choice made while another is on its way is sent, too', async () => {
  backend.faults([{ path: '/account/ranch/preferences', method: 'POST', delayMs: 100 }]);
  const first = choose('6');
  while (currency() !== '6') await new Promise((resolve) => setTimeout(resolve, 5));
  await Promise.all([first, choose('8')]);
  await sync(other);
  expect([currency(), currency(other)]).toEqual(['8', '8']);
});

test('an answer from before a choice was sent does not undo it', async () => {
  const meanwhile: (() => Promise<void>)[] = [];
  const road = await openRoad(backend, async ({ url, forward }) => {
    const answer = await forward();
    if (url.pathname.endsWith('/ranch/preferences')) await meanwhile.pop()?.();
    return answer;
  });
  const here = await freshPhone(road);
  meanwhile.push(() => choose('6', here));
  await sync(here);
  road.close();
  expect(currency(here)).toBe('6');
});

test('a line that is dead keeps nobody waiting, and the choice is sent later', async () => {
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

test('what cannot be read leaves the preferences as they are shown', async () => {
  const before = shown();
  backend.faults([{ path: '/account/ranch/preferences', body: REFUSED.body }]);
  await sync(phone);
  expect(shown()).toEqual(before);
});
