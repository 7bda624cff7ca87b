import { type Backend, startBackend } from '../../../backend/server';
import { type Phone, startPhone, startSyncedPhone } from '../../../tests/helpers/phone';

let backend: Backend;
let phone: Phone;

beforeAll(async () => {
  backend = await startBackend({ ranch: 'demo' });
  phone = await startSyncedPhone(backend);
});
afterAll(() => backend.close());

const rented = {
  name: 'Far Field',
  pastureOwnershipId: 2,
  cost: '1250.5',
  paymentDate: '2026-03-05T18:00:00.000Z',
};

test('a finance record is added for each new rent or price, but not for other changes of a pasture', async () => {
  const { store, savePasture, getFilter } = phone;
  const earlierIds = new Set((await getFilter({})).map(({ id }) => id));
  const addedRecords = async () =>
    (await getFilter({}))
      .filter(({ id }) => !earlierIds.has(id))
      .map(({ financeType, financeDetail, amount }) => [financeType, financeDetail, amount])
      .reverse();
  const currentPasture = () => {
    const found = store.getState().enums.pastures.find(({ name }) => name?.startsWith('Far'));
    if (!found) throw new Error('The pasture is gone.');
    return found;
  };
  const save = (change: Partial<typeof rented>) =>
    store.dispatch(savePasture({ ...rented, ...change }, currentPasture()));
  const rent = ['Income', 'Pasture Rent (received)', 1250.5];

  await store.dispatch(savePasture(rented));
  expect(await addedRecords()).toEqual([rent]);

  await save({ name: 'Far Meadow' });
  backend.faults([{ path: '/common/pastures/update', drop: 'request' }]);
  await expect(save({ cost: '2000' })).rejects.toThrow('No Internet Connection');
  backend.faults([]);
  expect(await addedRecords()).toEqual([rent]);

  await save({ cost: '2000' });
  await save({ cost: '2000', paymentDate: '2027-03-05T18:00:00.000Z' });
  await save({ cost: '0' });
  await save({ pastureOwnershipId: 1 });
  await save({ pastureOwnershipId: 4, cost: '90000' });
  expect(await addedRecords()).toEqual([
    rent,
    ['Income', 'Pasture Rent (received)', 2000],
    ['Expense', 'Pasture Bought', 90000],
    ['Income', 'Pasture Rent (received)', 2000],
  ]);
});

test('on a full disk the user reads that the cost is missing, and a retry adds it once', async () => {
  const file = phone.hardware.current.databases.get('my_database');
  if (!file) throw new Error('There is no database');
  const exec = file.exec.bind(file);
  const full = jest.spyOn(file, 'exec').mockImplementation((text) => {
    if (text === 'COMMIT') throw new Error('database or disk is full');
    exec(text);
  });
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const save = () =>
    phone.store.dispatch(
      phone.savePasture({ ...rented, name: 'Hill', cost: '4321' }, undefined, 'form'),
    );
  await expect(save()).rejects.toThrow('its cost is not booked');
  full.mockRestore();
  warn.mockRestore();
  await phone.pastureList.pull();
  await save();
  expect((await phone.pastureList.get()).filter(({ name }) => name === 'Hill')).toHaveLength(1);
  expect((await phone.getFilter({})).filter(({ amount }) => amount === 4321)).toHaveLength(1);
});

test('a pasture and its cost are stored together, even if the app is killed while saving', async () => {
  let isSaved = false;
  for (let steps = 0; !isSaved; steps++) {
    const [name, cost] = [`Cut ${steps}`, 5000 + steps];
    phone.hardware.killAfter(steps);
    const saved = phone.store.dispatch(phone.savePasture({ ...rented, name, cost: String(cost) }));
    isSaved = await Promise.race([
      saved.then(() => true),
      phone.hardware.whenKilled().then(() => false),
    ]);
    if (!isSaved) phone = await startPhone(backend.apiUrl, phone.hardware.current);
    phone.hardware.killAfter(Number.POSITIVE_INFINITY);
    const pastures = (await phone.pastureList.get()).filter((pasture) => pasture.name === name);
    const booked = (await phone.getFilter({})).filter(({ amount }) => amount === cost);
    expect(booked).toHaveLength(pastures.length);
  }
});
