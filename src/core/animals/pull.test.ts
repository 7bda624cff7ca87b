import { startBackend } from '../../../backend/server';
import { owner, startPhone } from '../../../tests/phone';

test('a first load that breaks off goes on where it stopped', async () => {
  const backend = await startBackend({ ranch: { animals: 450, activities: 0 } });
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login(owner));
  backend.faults([
    { path: '/animals', times: 2 },
    { path: '/animals', times: 1, drop: 'answer' },
  ]);
  await expect(phone.pullAnimals()).rejects.toThrow('No Internet Connection');
  const first = await phone.AnimalManager.all();
  expect(first).toHaveLength(400);

  expect(await phone.pullAnimals()).toBe(true);
  expect(await phone.AnimalManager.all()).toHaveLength(450);
  expect(await phone.pullAnimals()).toBe(false);
  const asked = backend.requests().filter(({ path }) => path.endsWith('/animals'));
  expect(
    asked.map(({ answer }) => (answer as { result: { animals: [] } }).result.animals.length),
  ).toEqual([200, 200, 50, 50, 0]);
  await backend.close();
});
