import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { FinanceCategoryManager, FinanceManager } from '@/core/finance/tableManagers';
import { database } from '@/database/database';
import { api } from '@/services/api';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { AddFinanceRecordScreen } from './AddFinanceRecordScreen';
import { FinanceScreen } from './FinanceScreen';

const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1) as never);
const choose = async (name: string) => fireEvent.press(await screen.findByRole('radio', { name }));
const openTab = async (name: string) => fireEvent.press(await screen.findByRole('tab', { name }));
const user = { id: 1, fullName: 'Ann Lee', roleId: 1 };
const actions = [{ type: 'LOGIN_SUCCESS', payload: { user } }] as never[];
const online = { type: 'NETWORK_SUCCESS', payload: { data: true } } as never;

beforeAll(() => {
  hardware.setConnected(false);
  jest.spyOn(console, 'log').mockImplementation();
});
beforeEach(async () => {
  await database.open();
  await database.write(async (writer) => {
    await writer.delete(FinanceManager.table);
    await writer.delete(FinanceCategoryManager.table);
  });
});

const [INCOME, EXPENSE] = [1, 2];
const day = new Date(2026, 2, 5, 12).getTime();
const record = (sv_id: number, financeTypeId: number, amount: number, financeDetail: string) => ({
  ...{ sv_id, financeTypeId, amount, financeDetail, isDeleted: false },
  ...{ financeDetailId: sv_id, recordDate: day, paymentDate: day },
});
const insertRecords = (...rows: ReturnType<typeof record>[]) =>
  database.write((writer) => FinanceManager.insert(writer, rows));

test('an expense with a new category can be added offline', async () => {
  await renderScreen(AddFinanceRecordScreen, { actions });
  await press('Save');
  expect(await screen.findAllByText('Required')).toHaveLength(2);

  await choose('Expense');
  await press(/^Expense Type/);
  await press('Add new expense category');
  await fireEvent.changeText(screen.getByLabelText('Expense Type'), 'Diesel');
  await press('Add');
  expect(await screen.findByText('Diesel')).toBeTruthy();

  const cost = screen.getByLabelText('Cost');
  for (const [input, error] of [
    ['0', 'Cost should be greater than 0'],
    ['12345678', 'Allows 7 digits and 3 decimal places'],
  ] as const) {
    await fireEvent.changeText(cost, input);
    await press('Save');
    expect(await screen.findByText(error)).toBeTruthy();
  }
  await fireEvent.changeText(cost, '1,840.5');

  const write = jest.spyOn(database, 'write').mockRejectedValueOnce(new Error('The disk is full'));
  await press('Save');
  expect(await screen.findByText('The disk is full')).toBeTruthy();
  write.mockRestore();
  expect(await FinanceManager.all()).toEqual([]);

  await press('Save');
  expect(await screen.findByText('Finance added successfully!')).toBeTruthy();
  const [category] = await FinanceCategoryManager.all();
  expect(await FinanceManager.all()).toMatchObject([
    {
      ...{ amount: 1840.5, financeTypeId: EXPENSE, financeType: 'Expense', sv_id: 0 },
      ...{ financeDetail: 'Diesel', financeDetailId: 0, financeDetailLocalId: category?.id },
      administrator: 'Ann Lee',
    },
  ]);
  await waitFor(() => expect(screen.queryByText('Add Expense / Income')).toBeNull());
});

test.each([
  ['Expense', 'General Vendor', { financeVendorId: 1 }],
  ['Income', 'General Customer', { financeCustomerId: 1 }],
])(
  'a new %s has the %s selected, even if the lists load after the form',
  async (type, name, partner) => {
    const list = (entityType: string, name: string) => ({
      [entityType]: [{ id: name, sv_id: 1, name, entityType }],
    });
    await database.write((writer) =>
      FinanceCategoryManager.insert(
        writer,
        [INCOME, EXPENSE].map((financeTypeId) => ({ sv_id: 7, description: 'Hay', financeTypeId })),
      ),
    );
    await renderScreen(AddFinanceRecordScreen, { actions });
    await choose(type);
    const data = {
      ...list('FinanceVendor', 'General Vendor'),
      ...list('FinanceCustomer', 'General Customer'),
    };
    await act(() => store.dispatch({ type: 'GENERAL_COMMON_ENUM', payload: { data } } as never));
    expect(await screen.findByText(name)).toBeTruthy();
    await press(new RegExp(`^${type} Type`));
    await choose('Hay');
    await fireEvent.changeText(screen.getByLabelText('Cost'), '5');
    await press('Save');
    await waitFor(async () => expect(await FinanceManager.all()).toMatchObject([partner]));
  },
);

test('leaving asks nothing after the chosen type was deselected again', async () => {
  await renderScreen(AddFinanceRecordScreen, { actions });
  await choose('Income');
  await choose('Income');
  await press('Back');
  expect(await screen.findByText('The tabs')).toBeTruthy();
});

test('the summary is exact to the cent and names each category of the chart', async () => {
  const pennies = Array.from({ length: 1000 }, () => record(8, INCOME, 0.1, 'Cattle Sales'));
  await insertRecords(
    ...pennies,
    record(9, INCOME, 300, 'Rent'),
    record(7, EXPENSE, 450.29, 'Cattle Feed'),
    { ...record(7, EXPENSE, 1e6, 'Cattle Feed'), recordDate: 1, isDeleted: true },
  );
  await renderScreen(FinanceScreen, { actions });
  expect(await screen.findByText('-50.29')).toBeTruthy();
  expect(screen.getByText('Since 05 Mar, 2026')).toBeTruthy();
  expect(screen.getAllByText('400')).toHaveLength(2);
  expect(screen.getByText('Sale of Cattle (25.00%)')).toBeTruthy();
  expect(screen.getByText('Location Rent (75.00%)')).toBeTruthy();
  await openTab('Expense');
  expect(await screen.findByText('Other (100.00%)')).toBeTruthy();
});

test('the history can be filtered, and keeps records that the server rejects to delete', async () => {
  await insertRecords(
    record(5, INCOME, 20, 'Milk'),
    record(6, EXPENSE, 30, 'Feed'),
    record(7, EXPENSE, 35, 'Hay'),
    record(0, EXPENSE, 40, 'Salt'),
  );
  await renderScreen(FinanceScreen, { actions: [...actions, online] });
  await openTab('History');
  // Changing the filters clears the selected records, so that users can't delete records that they
  // no longer see.
  await fireEvent.press(await screen.findByRole('checkbox', { name: 'Select Milk' }));
  expect(screen.getByText('1 Record Selected')).toBeTruthy();
  await press(/^Filters/);
  await choose('Expense');
  await press('APPLY');
  await waitFor(() => expect(screen.queryByText('Milk')).toBeNull());
  expect(screen.queryByText('1 Record Selected')).toBeNull();

  // An income or expense without a server id can't be selected.
  await fireEvent.press(await screen.findByRole('checkbox', { name: 'Select Feed' }));
  await press('Select All');
  expect(await screen.findByText('2 Records Selected')).toBeTruthy();
  const remove = jest.spyOn(api, 'DELETE_FINANCE').mockRejectedValueOnce(new Error('Not yours'));
  remove.mockResolvedValue({ success: true } as never);
  await press('Delete');
  await press('Confirm');
  expect(await screen.findByText('Not yours')).toBeTruthy();
  expect(screen.getByText('Feed')).toBeTruthy();
  await press('Delete');
  await press('Confirm');
  await waitFor(() => expect(screen.queryByText('Feed')).toBeNull());
  expect(remove).toHaveBeenLastCalledWith({ ids: expect.arrayContaining([6, 7]) });
  expect(screen.getByText('Salt')).toBeTruthy();
});

test('the details of an income have a customer, those of an expense have a vendor', async () => {
  await insertRecords(record(5, INCOME, 20, 'Milk'), record(6, EXPENSE, 30, 'Feed'));
  await renderScreen(FinanceScreen, {
    actions: [...actions, { type: 'FINANCE_RESET_FILTERS' } as never],
  });
  await openTab('History');
  for (const [name, label] of [
    ['Milk', 'Customer:'],
    ['Feed', 'Vendor:'],
  ] as const) {
    await press(new RegExp(`^${name}`));
    expect(await screen.findByText(label)).toBeTruthy();
    await press('Close');
    await waitFor(() => expect(screen.queryByText(label)).toBeNull());
  }
});
