import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { Accounts } from '../store/accounts';
import { RanchStore } from '../store/ranchStore';
import { Store } from '../store/store';
import { type DemoDataKind, resetStore } from './resetStore';

const createRanch = (content: DemoDataKind) => {
  const store = new Store();
  resetStore(store, new Accounts(store), content, 'password');
  return new RanchStore(store, 1);
};

const YEAR = 365 * 24 * 60 * 60 * 1000;

describe('the demo ranch', () => {
  let ranch: RanchStore;
  beforeAll(() => {
    ranch = createRanch('demo');
  });

  test('parents are older than their calves, and weights rise with age', () => {
    const animals = ranch.all('animal');
    expect(animals.length).toBeGreaterThan(130);
    expect(new Set(animals.map(({ visualId }) => visualId)).size).toBe(animals.length);
    const birthTimes = new Map(animals.map(({ id, birthDate }) => [id, Date.parse(birthDate)]));
    const impossible = animals.filter((animal) => {
      const birth = birthTimes.get(animal.id) ?? 0;
      const isYoungerThan = (id: number, years: number) =>
        !id || birth - (birthTimes.get(id) ?? 0) > years * YEAR;
      return !(
        isYoungerThan(animal.damId, 1.9) &&
        isYoungerThan(animal.sireId, 1.5) &&
        (!animal.weaningDate || Date.parse(animal.weaningDate) - birth > 0.15 * YEAR) &&
        (!animal.yearlingWeight || animal.yearlingWeight > animal.weaningWeight) &&
        animal.birthWeight < 110
      );
    });
    expect(impossible).toEqual([]);
  });

  test('there are activities of every type, tasks for today, and records up to yesterday', () => {
    const activities = ranch.all('activity');
    const kinds = new Set(activities.map(({ activityTypeId }) => activityTypeId));
    expect(ACTIVITY_TYPES.filter(({ id }) => !kinds.has(id))).toEqual([]);
    const today = new Date().toISOString().slice(0, 10);
    const due = ranch.all('task').filter(({ dueDate }) => dueDate.startsWith(today));
    expect(due.length).toBeGreaterThan(0);
    const latest = activities.at(-1);
    expect(Date.parse(latest?.createdOn ?? '')).toBeLessThan(Date.now());
    expect(Date.parse(latest?.createdOn ?? '')).toBeGreaterThan(Date.now() - 0.01 * YEAR);
  });

  test('neighboring pastures share their fences', () => {
    const fences = ranch.all('pasture').flatMap(({ polygon }) =>
      polygon.slice(1).map((point, index) => {
        const ends = [polygon[index], point].map((end) => `${end?.item1} ${end?.item2}`);
        return ends.sort().join(' to ');
      }),
    );
    // The 8 pastures have 32 sides in total: 12 on the ranch's border, 4 around the yard, and 16
    // that two neighboring pastures share.
    expect(fences).toHaveLength(32);
    expect(new Set(fences).size).toBe(24);
  });

  test('a new server process creates the same animals', () => {
    const tagsAndWeights = (ranch: RanchStore) =>
      ranch.all('animal').map(({ visualId, weight }) => `${visualId} ${weight}`);
    jest.isolateModules(() => {
      const other = new (require('../store/store').Store)() as Store;
      require('./resetStore').resetStore(other, new Accounts(other), 'demo', 'password');
      expect(tagsAndWeights(new RanchStore(other, 1))).toEqual(tagsAndWeights(ranch));
    });
  });
});

test('a herd of a given size has exactly that many animals and activities', () => {
  const ranch = createRanch({ animals: 130, activities: 333 });
  expect([ranch.count('animal'), ranch.count('activity')]).toEqual([130, 333]);
});
