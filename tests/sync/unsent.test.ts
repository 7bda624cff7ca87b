import { type Backend, startBackend } from '../../backend/server';
import { owner, type Phone, startPhone, sync } from '../phone';

let backend: Backend;
afterEach(() => backend.close());

const DONE = '2026-03-05T10:00:00.000Z';

async function signIn() {
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login(owner));
  await sync(phone);
  return phone;
}

async function weigh(phone: Phone, weight: string) {
  const [cow] = await phone.AnimalManager.all();
  const animal = { id: cow?.sv_id ?? 0, animalLocalId: cow?.id ?? '', visualId: 'K001' };
  const activity = { userId: 1, activityType: 'Weight Measurement', notes: '' };
  const [activityDate, activityCreatedOn] = [DONE, Date.now()];
  const animals = [{ ...animal, date: DONE, weight }];
  await phone.kindsByName.weightMeasurement.add({
    ...activity,
    activityDate,
    activityCreatedOn,
    animals,
  });
}

test('what waits to be sent still holds for its animal, whatever others have changed on it', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: { animals: 1, activities: 0 } });
  const [phone, other] = [await signIn(), await signIn()];
  backend.faults([{ path: '/activities/weight-measurement', status: 500, body: '' }]);
  await weigh(phone, '500');
  await weigh(phone, '510');
  const [cow] = await other.AnimalManager.all();
  await other.api.UPDATE_ANIMAL_PERFORMING_ACITIVITY([{ id: cow?.sv_id ?? 0, pastureId: 2 }]);
  // As every list of animals does that is opened.
  await phone.pullAnimals();
  expect(await phone.AnimalManager.all()).toMatchObject([{ pastureId: 2, weight: 510 }]);
  await sync(phone);

  backend.faults([]);
  for (const one of [phone, other]) await sync(one);
  expect(await other.AnimalManager.all()).toMatchObject([{ pastureId: 2, weight: 510 }]);
});
