import { type Backend, startBackend } from '../../../backend/server';
import { owner, startPhone } from '../../../tests/phone';

let backend: Backend;
afterEach(() => backend.close());

test('a herd that fills its last page is brought once', async () => {
  backend = await startBackend({ ranch: { animals: 400, activities: 0 } });
  const phone = await startPhone(backend.apiUrl);
  await phone.store.dispatch(phone.login(owner));
  await phone.pullAnimals();
  await phone.pullAnimals();
  const asked = backend.requests().filter(({ path }) => path === '/animals');
  const animals = asked.map(({ answer }) => (answer as { result: { animals: [] } }).result.animals);
  expect(animals.map(({ length }) => length)).toEqual([200, 200, 0, 0]);
  expect(await phone.AnimalManager.all()).toHaveLength(400);
});
