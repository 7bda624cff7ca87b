import { database } from '@/database/database';
import { store } from '@/store/store';
import { AnimalManager } from '../animals/tableManager';
import { reloadDashboardFromDatabase } from './reloadDashboardFromDatabase';

const refresh = () => store.dispatch(reloadDashboardFromDatabase());
const herd = () => store.getState().animal.animalChart.reduce((sum, { count }) => sum + count, 0);
const addCow = () =>
  database.write((writer) =>
    AnimalManager.insert(writer, [{ visualId: 'A-1', animalTypeId: 2, animalStatusId: 1 }]),
  );

beforeAll(() => database.open());
afterEach(() => jest.useRealTimers());

test('the dashboard is read again only after a write or on another day', async () => {
  await addCow();
  await refresh();
  expect(herd()).toBe(1);
  const read = jest.spyOn(database, 'records');
  await refresh();
  expect(read).not.toHaveBeenCalled();
  await addCow();
  await refresh();
  expect(herd()).toBe(2);

  read.mockClear();
  jest.useFakeTimers({
    now: Date.now() + 24 * 60 * 60 * 1000,
    doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'],
  });
  await refresh();
  expect(read).toHaveBeenCalled();
});

test('if a part of the dashboard cannot be read, the others are shown, and the next refresh tries it again', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  await addCow();
  const read = jest.spyOn(database, 'records').mockRejectedValueOnce(new Error('disk I/O error'));
  await refresh();
  expect(store.getState().dashboard.failed).toHaveLength(1);
  expect(herd()).toBe(3);
  read.mockRestore();
  await refresh();
  expect(store.getState().dashboard.failed).toEqual([]);
});
