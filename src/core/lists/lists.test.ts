import type { ListKind } from '@/constants/listKinds';
import type { ListValue } from '@/store/rows';
import { type Backend, startBackend } from '../../../backend/server';
import { freshPhone, type Phone, sync } from '../../../tests/helpers/phone';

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

const KIND = 'ActivityMedication';
/** The ranch's own, which nobody can change. */
const OWN = 'Penicillin G';

/** What a list offers to choose from. */
const offered = async (on = phone, kind: ListKind = KIND) =>
  (await on.getEnumData(kind)).filter(({ isDelete }) => !isDelete).map(({ name }) => name);

const add = async (name: string, kind: ListKind = KIND) =>
  (await phone.store.dispatch(phone.addNewCommonEnum(kind, name))).added;
const value = async (name: string) =>
  (await phone.getEnumData(KIND)).findLast((value) => value.name === name) as ListValue;
const rename = async (from: string, to: string) =>
  phone.store.dispatch(phone.updateCommonEnum(await value(from), to));
const remove = async (name: string) =>
  phone.store.dispatch(phone.deleteCommonEnum(await value(name)));

test('every list is there, and the store holds those that forms need', async () => {
  expect(await offered(phone, 'BirthingEase')).not.toEqual([]);
  const { commonEnum } = phone.store.getState().commonEnum;
  expect(commonEnum.Breed?.map(({ name }) => name)).toEqual(await offered(phone, 'Breed'));
  // Their numbers are the same, but they are not.
  expect(commonEnum.AnimalType?.find(({ sv_id }) => sv_id === 1)?.name).toBe('Bull');
  expect(commonEnum.AnimalStatus?.find(({ sv_id }) => sv_id === 1)?.name).toBe('Active');
});

interface Case {
  /** Values that everybody knows before. */
  known?: string[];
  /** What is done while the phone is offline. */
  doing: (() => Promise<unknown>)[];
  faults?: Parameters<Backend['faults']>[0];
  offers?: string[];
  lacks?: string[];
}

const refusal = { statusCode: 400, success: false, message: 'No', errors: ['No'], result: null };

const cases: Record<string, Case> = {
  'an added value': { doing: [() => add(' Aloe ')], offers: ['Aloe'] },
  'a renamed value': {
    known: ['Iodine'],
    doing: [() => rename('Iodine', 'Iodine 5%')],
    offers: ['Iodine 5%'],
    lacks: ['Iodine'],
  },
  'a deleted value': { known: ['Zinc'], doing: [() => remove('Zinc')], lacks: ['Zinc'] },
  'a value that was renamed before it was sent': {
    doing: [() => add('Coper'), () => rename('Coper', 'Copper')],
    offers: ['Copper'],
    lacks: ['Coper'],
  },
  'a value that was deleted before it was sent': {
    doing: [() => add('Mistake'), () => remove('Mistake')],
    lacks: ['Mistake'],
  },
  'a new value under the name that another has given up': {
    known: ['Salve'],
    doing: [() => rename('Salve', 'Old Salve'), () => add('Salve')],
    offers: ['Salve', 'Old Salve'],
  },
  'a value that was deleted and added again': {
    known: ['Tar'],
    doing: [() => remove('Tar'), () => add('Tar')],
    offers: ['Tar'],
  },
  "a second value of a name of the ranch's own": { doing: [() => add(OWN)], offers: [OWN] },
  "the deletion of a second value of a name of the ranch's own": {
    doing: [() => add(OWN.toLowerCase()), () => remove(OWN.toLowerCase())],
    offers: [OWN],
    lacks: [OWN.toLowerCase()],
  },
  'a value whose first answer was lost': {
    doing: [() => add('Vinegar')],
    faults: [{ path: '/enums/view-or-create', times: 1, drop: 'answer' }],
    offers: ['Vinegar'],
  },
  'a deletion whose first answer was lost': {
    known: ['Lime'],
    doing: [() => remove('Lime')],
    faults: [{ path: '/enums/delete', times: 1, drop: 'answer' }],
    lacks: ['Lime'],
  },
};

test.each(Object.entries(cases))(
  '%s is everywhere the same in the end',
  async (_, { known = [], doing, faults = [], offers = [], lacks = [] }) => {
    for (const name of known) await add(name);
    await sync(phone);
    phone.hardware.connect(false);
    for (const step of doing) await step();
    phone.hardware.connect(true);
    backend.faults(faults);
    for (const _fault of [1, ...faults]) await sync(phone);
    expect(await phone.findUnsentRecords()).toEqual([]);
    await sync(other);
    const list = await offered();
    expect(await offered(other)).toEqual(list);
    expect(list).toEqual([...new Set(list)]);
    expect(list).toEqual(expect.arrayContaining(offers));
    for (const name of lacks) expect(list).not.toContain(name);
  },
);

test('a deletion never takes away what another phone has added under that name', async () => {
  await add('Garlic');
  await remove('Garlic');
  await other.store.dispatch(other.addNewCommonEnum(KIND, 'Garlic'));
  await sync(other);
  await sync(phone);
  await sync(other);
  expect(await offered()).toContain('Garlic');
  expect(await offered(other)).toContain('Garlic');
});

test('a name that the back end refuses stays, and holds nothing else back', async () => {
  await add('Honey');
  await sync(phone);
  await rename('Honey', 'Sugar');
  await add('Salt');
  backend.faults([{ path: '/enums/add', body: refusal }]);
  await sync(phone);
  expect(phone.store.getState().sync.syncIconError).toBe(true);
  expect((await phone.findUnsentRecords()) as ListValue[]).toMatchObject([{ name: 'Sugar' }]);
  backend.faults([]);
  await sync(phone);
  await sync(other);
  expect(await offered(other)).toEqual(expect.arrayContaining(['Sugar', 'Salt']));
});

test('activities name a value by its number as soon as it has one', async () => {
  const [cow] = await phone.AnimalManager.all();
  const move = async (purposeName: string) => {
    const purpose = await add(purposeName, 'ActivityPurpose');
    const [row] = await phone.kindsByName.pastureMovement.add({
      userId: 1,
      activityType: 'Pasture Movement',
      activityDate: '2026-03-05T10:00:00.000Z',
      activityCreatedOn: '2026-03-05T10:00:00.000Z',
      movementDate: '2026-03-05T10:00:00.000Z',
      notes: '',
      pastureId: 2,
      pastureName: 'Far',
      contactId: '',
      contactName: '',
      purposeId: purpose.id,
      purposeName,
      animals: [{ id: cow?.sv_id ?? 0, animalLocalId: cow?.id ?? '' }],
    });
    return row?.id ?? '';
  };
  const moved = [await move('Show'), await move('Quarantine')];
  await sync(phone);
  const rows = await phone.kindsByName.pastureMovement.manager.byLocalIds(moved);
  const purposes = await phone.getEnumData('ActivityPurpose');
  expect(
    rows.map((row) => phone.getActivityCommonEnum(purposes, row.activityPurposeId, 'nameless')),
  ).toEqual(['Show', 'Quarantine']);
  expect(rows.map((row) => Number(row.activityPurposeId) > 0)).toEqual([true, true]);
  const unsent = [await add('Unsent', 'ActivityPurpose')];
  expect(phone.getActivityCommonEnum(unsent, '0', 'nameless')).toBe('nameless');
});

test('a form adds a value at the back end at once, and takes one that is there', async () => {
  const { dispatch } = phone.store;
  const { added } = await dispatch(phone.addDeathCause('DeathCause', 'Lightning'));
  expect(added).toMatchObject({ name: 'Lightning', sv_id: expect.any(Number) });
  const before = await offered(phone, 'DeathCause');
  expect((await dispatch(phone.addDeathCause('DeathCause', 'lightning'))).added).toEqual(added);
  expect(await offered(phone, 'DeathCause')).toEqual(before);
  await dispatch(phone.deleteCommonEnum(added));
  await sync(phone);
  await dispatch(phone.addDeathCause('DeathCause', 'Lightning'));
  expect(await offered(phone, 'DeathCause')).toContain('Lightning');
  backend.faults([{ path: '/enums/view-or-create', body: refusal }]);
  await expect(dispatch(phone.addDeathCause('DeathCause', 'Storm'))).rejects.toThrow('No');
});

test('the set-up names the ranch, and the contact form gets its reasons', async () => {
  const { dispatch, getState } = phone.store;
  await dispatch(phone.addRanch('Long Creek'));
  expect(getState().user.ranch?.name).toBe('Long Creek');
  await dispatch(phone.getContactReasons());
  expect(getState().enums.contactReason).toContainEqual(
    expect.objectContaining({ sv_id: 6, name: 'Delete Account' }),
  );
});

test('a list is in the order of the alphabet, whatever the capitals and accents', async () => {
  const inOrder = ['epsom salt', 'étain', 'Éther', 'Eucalyptus'];
  for (const name of inOrder.toReversed()) await add(name);
  expect((await offered()).filter((name) => inOrder.includes(name))).toEqual(inOrder);
});
