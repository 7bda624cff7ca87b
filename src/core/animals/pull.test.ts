import { type Backend, startBackend } from '../../../backend/server';
import { signIn, startPhone } from '../../../tests/helpers/phone';

let backend: Backend;
afterEach(() => backend.close());

test('an interrupted first pull of animals continues where it stopped', async () => {
  backend = await startBackend({ ranch: { animals: 450, activities: 0 } });
  const phone = await startPhone(backend.apiUrl);
  await signIn(phone);
  backend.faults([
    { path: '/animals', times: 2 },
    { path: '/animals', drop: 'answer' },
  ]);
  await expect(phone.pullAnimals()).rejects.toThrow('No Internet Connection');
  expect((await phone.AnimalManager.all()).length).toBeGreaterThan(300);

  backend.faults([]);
  expect(await phone.pullAnimals()).toBe(true);
  expect(await phone.AnimalManager.all()).toHaveLength(450);
  expect(await phone.pullAnimals()).toBe(false);
  const starts = backend
    .requests()
    .map(({ query }) => query as { PageNo?: string; ModifiedOn: string })
    .filter(({ PageNo }) => PageNo === '1')
    .map(({ ModifiedOn }) => ModifiedOn);
  expect(starts).toEqual([...new Set(starts)].sort());
  expect(starts).toHaveLength(3);
});
