import { createSeededRandom } from '../../backend/demo/seededRandom';
import { type Backend, startBackend } from '../../backend/server';
import type { ActivityKind } from '../../src/constants/activityKinds';
import { type Phone, startSyncedPhone, sync } from '../helpers/phone';
import { addRandomActivity, getRecentDay } from './randomActivities';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: { animals: 1, activities: 0 } });
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
});
afterEach(() => backend.close());

const WEIGHT = '/activities/weight-measurement';
const HOUR = 60 * 60 * 1000;

const NEXT_DAY = '2026-03-06T12:00:00.000Z';
const NOON = '2026-03-05T12:00:00.000Z';

async function weigh(
  on: Phone,
  weight: string,
  date = NOON,
  clock = Date.now(),
  kind: 'weightMeasurement' | 'weaning' | 'yearling' = 'weightMeasurement',
) {
  const [cow] = await on.AnimalManager.all();
  const time = jest.spyOn(Date, 'now').mockReturnValue(clock);
  await on.syncedActivityKindsByName[kind].add({
    userId: 1,
    activityType: 'Weight Measurement',
    notes: '',
    activityDate: date,
    activityCreatedOn: clock,
    animals: [{ id: cow?.sv_id ?? 0, animalLocalId: cow?.id ?? '', date, weight }],
  });
  time.mockRestore();
}

test('an animal keeps the values of unsent activities when it is pulled with changes of other users', async () => {
  backend.faults([{ path: WEIGHT, status: 500, body: '' }]);
  // The second weighing replaces the first, although its time is earlier and the phone's clock was
  // set back.
  await weigh(phone, '500', '2026-03-05T16:00:00.000Z', Date.now() + HOUR);
  await weigh(phone, '510');
  const [cow] = await other.AnimalManager.all();
  await other.api.UPDATE_ANIMAL_PERFORMING_ACITIVITY([{ id: cow?.sv_id ?? 0, pastureId: 2 }]);
  // Pulls the animals before the weighings are sent, as the app does when an animal list opens.
  await phone.pullAnimals();
  expect(await phone.AnimalManager.all()).toMatchObject([{ pastureId: 2, weight: 510 }]);
  await sync(phone);

  backend.faults([]);
  for (const one of [phone, other]) await sync(one);
  expect(await other.AnimalManager.all()).toMatchObject([{ pastureId: 2, weight: 510 }]);
});

test('activities with an earlier date do not overwrite values from a later date', async () => {
  const readCow = async () => (await phone.AnimalManager.all())[0];
  const done = async (kind: ActivityKind, day: number) =>
    addRandomActivity(phone, createSeededRandom(1), '', await phone.AnimalManager.all(), kind, day);
  phone.hardware.setConnected(false);
  await weigh(phone, '520', NEXT_DAY);
  await weigh(phone, '500');
  await done('pregnancyCheck', 20);
  const { breedStatusName, expectedCalvingDate } = (await readCow()) ?? {};
  await done('breeding', 2);
  await done('pastureMovement', 25);
  await done('sale', 22);
  const expectedCow = { weight: 520, breedStatusName, expectedCalvingDate, pastureId: 0 };
  expect(breedStatusName).not.toBe('Exposed');
  expect(await readCow()).toMatchObject(expectedCow);
  phone.hardware.setConnected(true);
  await phone.pullAnimals();
  expect(await readCow()).toMatchObject(expectedCow);
  await sync(phone);
  expect(await readCow()).toMatchObject(expectedCow);
});

const PREGNANT = 3;
const inFortyDays = new Date(Date.now() + 40 * 24 * HOUR).setHours(12, 0, 0, 0);

test.each<[ActivityKind, string, number, number | null, object]>([
  ['breeding', 'pregnant', PREGNANT, inFortyDays, { expectedCalvingDate: inFortyDays }],
  ['breeding', 'overdue', PREGNANT, getRecentDay(1).getTime(), { breedStatusName: 'Pregnant' }],
  ['breeding', 'open', 1, null, { breedStatusName: 'Exposed' }],
  ['calving', 'pregnant', PREGNANT, inFortyDays, { breedStatusName: 'Open' }],
])(
  'a %s that was done before its %s cow was added has the right effect',
  async (kind, _, BREEDING_STATUS, EXPECTED_CALVING_DATE, expected) => {
    const cow = { VISUAL_ID: 'NEW', TYPE: 2, BREED: 1, BREEDING_STATUS, EXPECTED_CALVING_DATE };
    await phone.store.dispatch(phone.addAnimal({ ...phone.initialAnimalFormValues(), ...cow }));
    const findCow = async (on: Phone) =>
      (await on.AnimalManager.all()).filter(({ visualId }) => visualId === 'NEW');
    phone.hardware.setConnected(false);
    await addRandomActivity(phone, createSeededRandom(1), '', await findCow(phone), kind, 2);
    expect(await findCow(phone)).toMatchObject([expected]);
    phone.hardware.setConnected(true);
    for (const one of [phone, other]) {
      await sync(one);
      expect(await findCow(one)).toMatchObject([expected]);
    }
  },
);

test('after an activity was sent, the animal has the values from the server', async () => {
  await weigh(other, '520', NEXT_DAY);
  await sync(other);
  await weigh(phone, '500');
  backend.faults([{ path: WEIGHT, times: 2, drop: 'answer' }]);
  await sync(phone);
  expect(await phone.AnimalManager.all()).toMatchObject([{ weight: 500 }]);
  await sync(phone);
  expect(await phone.AnimalManager.all()).toMatchObject([{ weight: 520 }]);
});

const REFUSED = { path: WEIGHT, body: { statusCode: 400, success: false, message: 'No' } };

test.each([
  ['on a later day', NEXT_DAY, 0],
  ['later on the same day', NOON, HOUR],
])('a refused activity does not hide what another user records %s', async (_, date, delay) => {
  const now = Date.now();
  await weigh(other, '520', date, now - HOUR + delay);
  await sync(other);
  await weigh(phone, '500', NOON, now - HOUR);
  backend.faults([REFUSED]);
  await sync(phone);
  await sync(phone);
  expect(await phone.AnimalManager.all()).toMatchObject([{ weight: 520 }]);
});

test('a refused weighing does not replace the weight that the user records instead', async () => {
  await weigh(phone, '5000', NOON, Date.now() - HOUR);
  await weigh(phone, '500');
  backend.faults([{ ...REFUSED, times: 1 }]);
  await phone.pushUnsentRecords();
  expect(await phone.findUnsentRecords()).toMatchObject([{ weight: '5000' }]);
  await phone.pullAnimals();
  expect(await phone.AnimalManager.all()).toMatchObject([{ weight: 500 }]);
});

test.each(['weaning', 'yearling'] as const)(
  'a %s that is recorded again with an earlier date replaces the first one, except the current weight',
  async (kind) => {
    await weigh(phone, '250', NEXT_DAY, Date.now() - HOUR, kind);
    await weigh(phone, '240', NOON, Date.now(), kind);
    const corrected = {
      weight: 250,
      [`${kind}Weight`]: 240,
      [`${kind}Date`]: new Date(NOON).setHours(12, 0, 0, 0),
    };
    expect(await phone.AnimalManager.all()).toMatchObject([corrected]);

    backend.faults([{ ...REFUSED, path: `/activities/${kind}`, times: 1 }]);
    await phone.pushUnsentRecords();
    expect(await phone.findUnsentRecords()).toMatchObject([{ weight: '250' }]);
    await phone.pullAnimals();
    expect(await phone.AnimalManager.all()).toMatchObject([corrected]);

    for (const one of [phone, other]) {
      await sync(one);
      expect(await one.AnimalManager.all()).toMatchObject([corrected]);
    }
  },
);

test('a weighing whose response was lost is stored once', async () => {
  await weigh(phone, '500');
  backend.faults([{ path: WEIGHT, times: 1, drop: 'answer' }]);
  await sync(phone);
  expect(await phone.syncedActivityKindsByName.weightMeasurement.manager.all()).toHaveLength(1);
});
