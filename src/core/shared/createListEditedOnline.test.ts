import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startSyncedPhone, sync } from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;
let other: Phone;

beforeAll(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
  other = await startSyncedPhone(backend);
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

/**
 * The actions for pastures, groups and workers. The names of the actions are the same for each
 * list, so that every test can run for all three lists.
 */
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
      const worker = (await on.workerList.get()).find((row) => row.sv_id === sv_id);
      return on.store.dispatch(on.deleteWorker({ email: worker?.email ?? '', sv_id }));
    },
    list: (on: Phone) => on.store.dispatch(on.getWorker()),
    shown: ({ worker }: ReturnType<Phone['store']['getState']>) =>
      worker.workers.filter(({ isDeleted }) => !isDeleted),
  },
};

const nameOf = (row: { name?: string | null } | { fullName: string | null }) =>
  'fullName' in row ? row.fullName : row.name;

/** Waits until `isMet` returns true. Checks this again whenever the phone's Redux store changes. */
const waitUntil = (on: Phone, isMet: () => boolean) =>
  isMet() ||
  new Promise<void>((resolve) => {
    const stop = on.store.subscribe(() => {
      if (!isMet()) return;
      stop();
      resolve();
    });
  });

test('a renamed pasture or group is renamed on its animals, on every phone', async () => {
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
  (name, { path, add, change, remove, list, shown, ...expected }) => {
    const listed = () => shown(phone.store.getState());
    const listedOnOther = () => shown(other.store.getState());

    test('are added, changed and deleted, also on the other phone', async () => {
      const before = listed().length;
      const added = await add(phone);
      const id = added?.sv_id as number;
      expect(listed()).toHaveLength(before + 1);
      expect(listed()).toContainEqual(expect.objectContaining({ sv_id: id, ...expected.added }));
      await list(other);
      await waitUntil(other, () => listedOnOther().length > before);

      await change(phone, id);
      expect(listed().find(({ sv_id }) => sv_id === id)).toMatchObject(expected.changed);
      await sync(other);
      expect(listedOnOther().find(({ sv_id }) => sv_id === id)).toMatchObject(expected.changed);

      await remove(phone, id);
      expect(await list(phone)).not.toContainEqual(
        expect.objectContaining({ sv_id: id, isDeleted: false }),
      );
    });

    test('do not change when the server rejects a request or cannot be reached', async () => {
      await sync(phone);
      const before = listed();
      const id = before[0]?.sv_id as number;
      const actions = [() => add(phone), () => change(phone, id), () => remove(phone, id)];
      const body = { statusCode: 400, success: false, message: 'No', errors: ['Ask the owner.'] };
      backend.faults([{ path: '*', method: 'POST', body }]);
      // Only the invitation of a worker shows the summary of the response instead of the reasons.
      await expect(add(phone)).rejects.toThrow(name === 'workers' ? /^No$/ : 'Ask the owner.');
      for (const action of actions.slice(1))
        await expect(action()).rejects.toThrow('Ask the owner.');
      backend.faults([{ path: '*', drop: 'request' }]);
      for (const action of actions)
        await expect(action()).rejects.toThrow('No Internet Connection');
      await sync(phone);
      expect(listed()).toEqual(before);
    });

    test('are not duplicated by a retry with the same idempotency key after a lost response', async () => {
      backend.faults([{ path, times: 1, drop: 'answer' }]);
      await expect(add(phone, 'form')).rejects.toThrow('No Internet Connection');
      expect(await add(phone, 'form')).toMatchObject(expected.added);
      await sync(phone);
      const names = listed().map(nameOf);
      expect(new Set(names).size).toBe(names.length);
    });

    test('can be added again if the first one was deleted after its response was lost', async () => {
      const removeAdded = () =>
        remove(
          phone,
          listed().find((row) => nameOf(row) === nameOf(expected.added))?.sv_id as number,
        );
      await removeAdded();
      backend.faults([{ path, times: 1, drop: 'answer' }]);
      await expect(add(phone, 'other form')).rejects.toThrow('No Internet Connection');
      await sync(phone);
      await removeAdded();
      expect(await add(phone, 'other form')).toMatchObject({ ...expected.added, isDeleted: false });
      await sync(other);
      expect(listedOnOther()).toContainEqual(expect.objectContaining(expected.added));
      await removeAdded();
    });

    test('do not replace a renamed record when another one is added with its old name', async () => {
      backend.faults([{ path, times: 1, drop: 'answer' }]);
      await expect(add(phone)).rejects.toThrow('No Internet Connection');
      await sync(phone);
      const first = listed().find((row) => nameOf(row) === nameOf(expected.added))?.sv_id as number;
      await change(phone, first);
      const second = await add(phone);
      await sync(phone);
      expect(second?.sv_id).not.toBe(first);
      expect(listed().find(({ sv_id }) => sv_id === first)).toMatchObject(expected.changed);
    });
  },
);
