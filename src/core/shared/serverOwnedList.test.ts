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

const corner = { item1: 40.1, item2: -100.2 };
const pasture = {
  name: 'Creek Side',
  ranchId: 1,
  acres: '12.5',
  cost: '300',
  paymentDate: '2026-03-05T18:00:00.000Z',
  pastureFrequencyId: 0,
  pastureOwnershipId: 2,
  centralLat: 40.15,
  centralLon: -100.15,
  polygon: [corner, { item1: 40.2, item2: -100.2 }, { item1: 40.2, item2: -100.1 }, corner],
};
const worker = { fullName: 'Ann Lee', email: 'ann@example.com' };

/** What people do with each of the lists that only the back end can change. */
const lists = {
  pastures: {
    path: '/common/pastures/add',
    add: (on: Phone, key?: string) => on.store.dispatch(on.addPasture(pasture, key)),
    added: {
      name: 'Creek Side',
      acres: '12.5',
      cost: 300,
      pastureFrequencyId: null,
      polygon: pasture.polygon,
    },
    change: (on: Phone, id: number) =>
      on.store.dispatch(on.updatePasture(id, { ...pasture, name: 'Hill Side', acres: '' })),
    changed: { name: 'Hill Side', acres: '', pastureOwnershipId: 2 },
    remove: (on: Phone, id: number) => on.store.dispatch(on.deletePasture(id)),
    list: (on: Phone) => on.store.dispatch(on.getPastures()),
    shown: ({ enums }: ReturnType<Phone['store']['getState']>) => enums.pastures,
  },
  'cattle groups': {
    path: '/common/cattle-groups/add',
    add: (on: Phone, key?: string) => on.store.dispatch(on.addCattleGroup('Show Cows', key)),
    added: { name: 'Show Cows' },
    change: (on: Phone, id: number) => on.store.dispatch(on.updateCattleGroup(id, 'Old Cows')),
    changed: { name: 'Old Cows' },
    remove: (on: Phone, id: number) => on.store.dispatch(on.deleteGroup(id)),
    list: (on: Phone) => on.store.dispatch(on.getCattleGroups()),
    shown: ({ enums }: ReturnType<Phone['store']['getState']>) => enums.cattleGroups,
  },
  workers: {
    path: '/account/add/worker/apps-flyer-v2',
    add: (on: Phone, key?: string) => on.store.dispatch(on.addWorker(worker, key)),
    added: { ...worker, roleId: 2, isActive: false },
    change: (on: Phone, userId: number) =>
      on.store.dispatch(on.updateWorker(userId, { fullName: 'Ann Ray', email: 'ray@example.com' })),
    changed: { fullName: 'Ann Ray', email: 'ray@example.com' },
    async remove(on: Phone, sv_id: number) {
      const known = (await on.workerList.get()).find((one) => one.sv_id === sv_id);
      return on.store.dispatch(on.deleteWorker({ email: known?.email ?? '', sv_id }));
    },
    list: (on: Phone) => on.store.dispatch(on.getWorker()),
    shown: ({ worker }: ReturnType<Phone['store']['getState']>) =>
      worker.workers.filter(({ isDeleted }) => !isDeleted),
  },
};

const nameOf = (row: { name?: string | null } | { fullName: string | null }) =>
  'fullName' in row ? row.fullName : row.name;

/** Waits for what a list brings after it has shown what the phone knew. */
const until = (on: Phone, met: () => boolean) =>
  met() ||
  new Promise<void>((resolve) => {
    const stop = on.store.subscribe(() => {
      if (!met()) return;
      stop();
      resolve();
    });
  });

test('animals bear the new names of their places on every phone', async () => {
  const form = { VISUAL_ID: 'MOVED', TYPE: 3, STATUS: 1, PASTURE: 2, CATTLE_GROUPS: [2, 1] };
  await phone.store.dispatch(phone.addAnimal(form));
  for (const one of [phone, other]) await sync(one);
  await phone.store.dispatch(phone.updatePasture(2, { ...pasture, name: 'Far End' }));
  await phone.store.dispatch(phone.updateCattleGroup(2, 'Resting'));
  await sync(other);
  for (const one of [phone, other]) {
    expect((await one.AnimalManager.all()).at(-1)).toMatchObject({
      visualId: 'MOVED',
      pasture: 'Far End',
      multiGroupNames: ['Resting', 'Milking Herd'],
      cattleGroups: '[{"id":2,"name":"Resting"},{"id":1,"name":"Milking Herd"}]',
    });
  }
});

describe.each(Object.entries(lists))(
  '%s',
  (_, { path, add, change, remove, list, shown, ...is }) => {
    const here = () => shown(phone.store.getState());
    const there = () => shown(other.store.getState());

    test('are added, changed and deleted, and the other phone follows', async () => {
      const before = here().length;
      const added = await add(phone);
      const id = added?.sv_id as number;
      expect(here()).toHaveLength(before + 1);
      expect(here()).toContainEqual(expect.objectContaining({ sv_id: id, ...is.added }));
      await list(other);
      await until(other, () => there().length > before);

      await change(phone, id);
      expect(here().find(({ sv_id }) => sv_id === id)).toMatchObject(is.changed);
      await sync(other);
      expect(there().find(({ sv_id }) => sv_id === id)).toMatchObject(is.changed);

      await remove(phone, id);
      expect(await list(phone)).not.toContainEqual(
        expect.objectContaining({ sv_id: id, isDeleted: false }),
      );
    });

    test('stay as they are when the back end refuses or is not there, and say why', async () => {
      await sync(phone);
      const before = here();
      const id = before[0]?.sv_id as number;
      const doings = [() => add(phone), () => change(phone, id), () => remove(phone, id)];
      const body = { statusCode: 400, success: false, message: 'No', errors: ['Ask the owner.'] };
      backend.faults([{ path: '*', method: 'POST', body }]);
      for (const doing of doings) await expect(doing()).rejects.toThrow('Ask the owner.');
      backend.faults([{ path: '*', drop: 'request' }]);
      for (const doing of doings) await expect(doing()).rejects.toThrow('No Internet Connection');
      await sync(phone);
      expect(here()).toEqual(before);
    });

    test('are not doubled by a second try of the same form after a lost answer', async () => {
      backend.faults([{ path, times: 1, drop: 'answer' }]);
      await expect(add(phone, 'form')).rejects.toThrow('No Internet Connection');
      expect(await add(phone, 'form')).toMatchObject(is.added);
      await sync(phone);
      const names = here().map(nameOf);
      expect(new Set(names).size).toBe(names.length);
    });

    test('are made anew when the first, whose answer was lost, was deleted since', async () => {
      const removeIt = () =>
        remove(phone, here().find((row) => nameOf(row) === nameOf(is.added))?.sv_id as number);
      await removeIt();
      backend.faults([{ path, times: 1, drop: 'answer' }]);
      await expect(add(phone, 'other form')).rejects.toThrow('No Internet Connection');
      await sync(phone);
      await removeIt();
      expect(await add(phone, 'other form')).toMatchObject({ ...is.added, isDeleted: false });
      await sync(other);
      expect(there()).toContainEqual(expect.objectContaining(is.added));
      await removeIt();
    });

    test('leave one alone whose answer was lost when the next gets its former name', async () => {
      backend.faults([{ path, times: 1, drop: 'answer' }]);
      await expect(add(phone)).rejects.toThrow('No Internet Connection');
      await sync(phone);
      const first = here().find((row) => nameOf(row) === nameOf(is.added))?.sv_id as number;
      await change(phone, first);
      const second = await add(phone);
      await sync(phone);
      expect(second?.sv_id).not.toBe(first);
      expect(here().find(({ sv_id }) => sv_id === first)).toMatchObject(is.changed);
    });
  },
);
