import { createSeededRandom } from '../../backend/demo/seededRandom';
import { type Backend, startBackend } from '../../backend/server';
import { startProxy } from '../helpers/networkProxy';
import { type Phone, startSyncedPhone, sync } from '../helpers/phone';
import { readRecordNames } from './expectConsistent';
import { randomActions } from './randomActions';

type Fields = Record<string, unknown>;

let backend: Backend;
let proxy: Awaited<ReturnType<typeof startProxy>>;

beforeAll(async () => {
  for (const method of ['log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  backend = await startBackend({ ranch: 'empty' });
});
afterEach(() => proxy.close());
afterAll(() => backend.close());

/** Starts a new phone that receives the server's responses with `change` applied to every object. */
async function startPhoneWithChangedResponses(change: (fields: Fields) => Fields) {
  proxy = await startProxy(backend, async ({ forward }) => {
    const { status, text } = await forward();
    const changed = JSON.parse(text, (_, value) =>
      value && typeof value === 'object' && !Array.isArray(value) ? change(value) : value,
    );
    // Successful responses always have a list of errors.
    return { status, text: JSON.stringify({ ...changed, errors: JSON.parse(text).errors }) };
  });
  return startSyncedPhone(proxy);
}

/** Replaces all empty fields, and the time of the last change in records that were never changed. */
const replaceEmptyFields = (fields: Fields, replacement: unknown) =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => {
      const isEmpty = value === null || value === '' || (Array.isArray(value) && !value.length);
      const isUnchanged = name === 'modifiedOn' && value === fields.createdOn;
      return [name, isEmpty || isUnchanged ? replacement : value];
    }),
  );

const hasSyncError = ({ store }: Phone) => store.getState().sync.syncIconError;
const sortedNames = async (phone: Phone) =>
  Object.values(await readRecordNames(phone)).map((names) => names.sort());

test.each([
  ['without empty fields', (fields: Fields) => replaceEmptyFields(fields, undefined)],
  [
    // Only responses with lists of records contain the server's time.
    'with null in all empty fields',
    (fields: Fields) => replaceEmptyFields({ currentUtcDateTime: null, ...fields }, null),
  ],
  ['with fields of a newer version', (fields: Fields) => ({ ...fields, newField: 'new' })],
])('responses %s lead to the same records', async (_, change) => {
  backend.reset('empty');
  const phones = [await startSyncedPhone(backend), await startPhoneWithChangedResponses(change)];
  expect(phones.map(hasSyncError)).toEqual([false, false]);
  const random = createSeededRandom(1);
  for (const phone of phones) {
    for (const [at, action] of [...new Set(randomActions)].entries()) {
      // Some actions need records that do not exist yet.
      await action(phone, random, `record ${at}`, []).catch(() => {});
      await phone.pushUnsentRecords();
    }
    for (const one of phones) await sync(one);
    expect(phones.map(hasSyncError)).toEqual([false, false]);
    const [expected, received] = await Promise.all(phones.map(sortedNames));
    expect(received).toEqual(expected);
  }
});

test.each(['enumValues', 'colors', 'incomeDetails'])(
  'without the list "%s", a phone still receives all other records',
  async (list) => {
    backend.reset('demo');
    const phone = await startPhoneWithChangedResponses(({ [list]: _, ...fields }) => fields);
    expect(hasSyncError(phone)).toBe(false);
    expect(await phone.FinanceManager.all()).not.toEqual([]);
  },
);

test('a deleted group stays deleted if responses do not tell which groups are deleted', async () => {
  backend.reset('demo');
  const phone = await startPhoneWithChangedResponses(({ isDeleted, ...fields }) => fields);
  const group = await phone.store.dispatch(phone.addCattleGroup('Deleted'));
  await phone.store.dispatch(phone.deleteGroup(group?.sv_id ?? 0));
  await phone.groupList.pull();
  expect(await phone.groupList.get()).not.toContainEqual(
    expect.objectContaining({ name: 'Deleted' }),
  );
});
