import { createSeededRandom } from '../../../backend/demo/seededRandom';
import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../tests/helpers/phone';
import { addRandomActivity, getRecentDay } from '../../../tests/sync/randomActivities';

let backend: Backend;
let phone: Phone;

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
});
afterEach(() => backend.close());

type Cow = Awaited<ReturnType<Phone['AnimalManager']['all']>>[number];

const findByEarTag = async (on: Phone, visualId: string) =>
  (await on.AnimalManager.all()).find((animal) => animal.visualId === visualId) as Cow;
const findActive = async (on: Phone, isMatch: (animal: Cow) => boolean) => {
  const found = (await on.AnimalManager.all()).find(
    (animal) => animal.animalStatusId === 1 && !animal.isDeleted && isMatch(animal),
  );
  if (!found) throw new Error('There is no such animal');
  return found;
};

test.each([
  ['pregnant stays pregnant', 3, 'Pregnant'],
  ['exposed stays exposed', 2, 'Exposed'],
  ['without a breeding status becomes open', null, 'Open'],
])('a heifer that is promoted to cow and %s', async (_, BREEDING_STATUS, breedStatusName) => {
  const heifer = { VISUAL_ID: 'H1', TYPE: 4, STATUS: 1, BREED: 1, BREEDING_STATUS };
  await phone.store.dispatch(phone.addAnimal(heifer));
  await addRandomActivity(
    phone,
    createSeededRandom(1),
    'grown',
    [await findByEarTag(phone, 'H1')],
    'promoteToCow',
  );
  const cow = { animalType: 'Cow', breedStatusName };
  expect(await findByEarTag(phone, 'H1')).toMatchObject(cow);
  await phone.pullAnimals();
  expect(await findByEarTag(phone, 'H1')).toMatchObject(cow);
  await sync(phone);
  for (const device of [phone, await startSyncedPhone(backend)]) {
    expect(await findByEarTag(device, 'H1')).toMatchObject(cow);
  }
});

test('activities recorded offline set types and statuses in the language of the user', async () => {
  await phone.store.dispatch(phone.updateProfile({ userId: 1, languageId: 2 }));
  const spanish = { id: 2, name: 'Español', locale: 'es' };
  phone.store.dispatch({ type: 'SELECT_LANGUAGE_SUCCESS', payload: spanish });
  await phone.store.dispatch(phone.addAnimal({ VISUAL_ID: 'H1', TYPE: 4, STATUS: 1, BREED: 1 }));
  await sync(phone);
  phone.hardware.setConnected(false);
  for (const [kind, changed] of [
    ['promoteToCow', { animalType: 'Vaca', breedStatusName: 'Vacía' }],
    ['breeding', { breedStatusName: 'Servida' }],
    ['deadAnimal', { animalStatus: 'Muerto' }],
  ] as const) {
    await addRandomActivity(
      phone,
      createSeededRandom(1),
      '',
      [await findByEarTag(phone, 'H1')],
      kind,
    );
    expect(await findByEarTag(phone, 'H1')).toMatchObject(changed);
  }
});

test('a castrated bull is found as a steer and not offered as a sire', async () => {
  const bull = await findActive(phone, (one) => one.animalTypeId === 1);
  const count = async (type: number) =>
    (await phone.getHerdPage({ TYPE: [type], STATUS: [1] }))[0]?.totalCount ?? 0;
  const [bulls, steers] = [await count(1), await count(5)];
  await addRandomActivity(phone, createSeededRandom(1), 'cut', [bull], 'castration');
  expect([await count(1), await count(5)]).toEqual([bulls - 1, steers + 1]);
  const mates = await phone.getBullsOrFemalesForBreeding('bull');
  const sires = await phone.getPossibleParents('sire', { id: '', chosen: 0 });
  expect([...mates, ...sires].map(({ id }) => id)).not.toContain(bull.id);
  expect(phone.getDisplayedAnimalType(await findByEarTag(phone, bull.visualId))).toBe('Steer');
});

test('a castration that is recorded again with an earlier date replaces the first one', async () => {
  const { visualId } = await findActive(phone, (one) => one.animalGenderId === 1);
  for (const day of [9, 8]) {
    const calf = await findByEarTag(phone, visualId);
    await addRandomActivity(phone, createSeededRandom(1), 'cut', [calf], 'castration', day);
  }
  const castrationDate = getRecentDay(8).getTime();
  expect(await findByEarTag(phone, visualId)).toMatchObject({ castrationDate });
  await sync(phone);
  expect(await findByEarTag(phone, visualId)).toMatchObject({ castrationDate });
});

test('a deleted bull is not offered as a sire', async () => {
  const offered = () => phone.getPossibleParents('sire', { id: '', chosen: 0 });
  const [bull, ...others] = await offered();
  await phone.store.dispatch(phone.deleteAnimal(bull?.sv_id as number));
  expect((await offered()).map(({ id }) => id)).toEqual(others.map(({ id }) => id));
});

test('one push sends a calf that was born and weighed offline, and its weight', async () => {
  const dam = await findActive(phone, (one) => one.animalTypeId === 2);
  const calf = phone.assignLocalIdToCalf({ VISUAL_ID: 'C1', TYPE: 3, STATUS: 1, BREED: 1 });
  await phone.database.write((writer) => phone.addNewbornCalves(writer, [calf], dam));
  await addRandomActivity(
    phone,
    createSeededRandom(1),
    'weighed',
    [await findByEarTag(phone, 'C1')],
    'weightMeasurement',
  );
  const twin = phone.assignLocalIdToCalf({ VISUAL_ID: 'C2', TYPE: 3, STATUS: 1, BREED: 1 });
  await phone.database.write((writer) => phone.addNewbornCalves(writer, [twin], dam));
  await addRandomActivity(
    phone,
    createSeededRandom(1),
    'w',
    [await findByEarTag(phone, 'C1')],
    'weightMeasurement',
    9,
  );
  await addRandomActivity(
    phone,
    createSeededRandom(1),
    'w',
    [await findByEarTag(phone, 'C2')],
    'weightMeasurement',
    8,
  );
  expect((await findByEarTag(phone, 'C2')).weight).toBeGreaterThan(0);
  expect(await phone.pushWithoutPull(phone.store.dispatch, false)).toBe(true);
  expect(await phone.findUnsentRecords()).toEqual([]);
});

test.each([
  ['on the day before, and the sale is sent first', 9, true],
  ['on the day after, and the sale is sent first', 11, true],
  ['on the day after, and the sale is sent last', 11, false],
])(
  'a sold cow has no pasture, even if another user has moved it offline %s',
  async (_, day, saleFirst) => {
    const herdsman = await startSyncedPhone(backend);
    const cow = await findActive(phone, ({ pastureId }) => pastureId > 0);
    const own = [await findByEarTag(herdsman, cow.visualId)];
    for (const each of [phone, herdsman]) each.hardware.setConnected(false);
    await addRandomActivity(phone, createSeededRandom(1), 'sold', [cow], 'sale', 10);
    await addRandomActivity(herdsman, createSeededRandom(1), 'moved', own, 'pastureMovement', day);
    await addRandomActivity(herdsman, createSeededRandom(1), 'moved', own, 'groupMovement', day);
    const inOrder = saleFirst ? [phone, herdsman] : [herdsman, phone];
    for (const each of [...inOrder, ...inOrder]) {
      each.hardware.setConnected(true);
      await sync(each);
    }
    const soldCow = { animalStatus: 'Sold', pastureId: 0, pasture: '', multiGroupIds: [] };
    for (const each of [phone, herdsman, await startSyncedPhone(backend)]) {
      expect(await findByEarTag(each, cow.visualId)).toMatchObject(soldCow);
    }
  },
);

test('a cow that another user has sold has no pasture, even if its movement is still pending here', async () => {
  const herdsman = await startSyncedPhone(backend);
  const cow = await findActive(phone, ({ pastureId }) => pastureId > 0);
  herdsman.hardware.setConnected(false);
  await addRandomActivity(
    herdsman,
    createSeededRandom(1),
    'moved',
    [await findByEarTag(herdsman, cow.visualId)],
    'pastureMovement',
  );
  await addRandomActivity(phone, createSeededRandom(1), 'sold', [cow], 'sale');
  await sync(phone);
  herdsman.hardware.setConnected(true);
  await herdsman.pullAnimals();
  expect(await findByEarTag(herdsman, cow.visualId)).toMatchObject({
    animalStatus: 'Sold',
    pastureId: 0,
  });
});
