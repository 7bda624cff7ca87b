/*
 * Tests how a common weight or price and the values of single animals stay consistent, from the
 * conversion functions up to the stored activities and finance records. The screen tests insert
 * animals where they need stored ones, render a form for them, type into it and read the tables
 * after saving. The helpers work on whatever screen is rendered, and `first` and `inSheet` need
 * the sheet with individual prices to be open.
 */
import { fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { sale } from '@/core/activities/kinds/sale';
import { AnimalManager } from '@/core/animals/tableManager';
import { FinanceManager } from '@/core/finance/tableManagers';
import { database } from '@/database/database';
import { pickFirstDayOfLastMonth } from '../../../tests/helpers/pickFirstDayOfLastMonth';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { Sale } from './kinds/Sale';
import { Weaning } from './kinds/Weighing';
import {
  countIndividualWeightsOrPrices,
  createEmptyWeightsOrPrices,
  perAnimalConversions,
} from './weightOrPricePerAnimal';

const signedIn = [
  { type: 'LOGIN_SUCCESS', payload: { user: { id: 4, fullName: 'Ann Lee' } } },
] as never;

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * The field for the total price of all animals. It comes before the price fields of the single
 * animals.
 */
const forAll = () => screen.getAllByLabelText('Sale Price')[0] as never;
/**
 * Unlike `forAll`, this reads the text currently shown, so it has to be called again after each
 * change.
 */
const total = () => screen.getAllByLabelText('Sale Price')[0]?.props.value;
const inSheet = () => within(screen.getByLabelText('Individual Price', { exact: true }));
async function openSheet() {
  await press('Edit');
  await screen.findByLabelText('Individual Price');
}
/** Presses a button that closes the sheet, and waits until the sheet has closed. */
async function closeSheet(name: 'Save' | 'Cancel') {
  await fireEvent.press(inSheet().getByRole('button', { name }));
  await waitFor(() => expect(screen.queryByLabelText('Individual Price')).toBeNull());
}
/**
 * All price fields in the sheet have the same label, so the row of A-1 is recognized by its
 * accessibility hint.
 */
const first = () =>
  inSheet()
    .getAllByLabelText('Sale Price')
    .find(({ props }) => props.accessibilityHint === 'A-1') as never;

test('the common value and the values of single animals follow from each other', () => {
  // Each value also serves as the animal's id, which plays no part in the calculations.
  const entries = (...values: string[]) =>
    createEmptyWeightsOrPrices(values.map((id) => ({ id }) as never)).map((entry, at) => ({
      ...entry,
      value: values[at] as string,
    }));
  const { mean, total } = perAnimalConversions;
  expect(mean.combine(entries('100', '201'))).toBe('150.5');
  // The mean is rounded to three decimals: 1381 / 3 gives 460.333.
  expect(mean.combine(entries('450', '450', '481'))).toBe('460.333');
  // An animal without a price adds nothing to the total.
  expect(total.combine(entries('150', '100', ''))).toBe('250');
  expect(mean.divide('450', 2)).toEqual(['450', '450']);
  expect(total.divide('', 2)).toEqual(['', '']);
  // The prices of the single animals add up to the total price.
  for (const [price, ...each] of [
    ['100', '33.34', '33.33', '33.33'],
    ['999.98', '333.33', '333.33', '333.32'],
    ['300', '100', '100', '100'],
  ] as const) {
    expect(total.divide(price, 3)).toEqual(each);
    expect(total.combine(entries(...each))).toBe(price);
  }
  // Values are compared as numbers, so 100.0 equals the common 100 and only 200 counts as
  // individual.
  expect(
    countIndividualWeightsOrPrices(entries('100', '100.0', '200'), mean.divide('100', 3)),
  ).toBe(1);
});

test('prices of single animals apply only after "Save", and the income is their total', async () => {
  await database.open();
  const selectedAnimals = await database.write((writer) =>
    AnimalManager.insert(
      writer,
      ['A-1', 'A-2', 'A-3'].map((visualId) => ({ sv_id: 0, visualId, animalTypeId: 2 })),
    ),
  );
  await renderScreen(Sale, { params: { selectedAnimals }, actions: signedIn });
  expect(screen.getByText('Want to change individual price?')).toBeTruthy();
  await fireEvent.changeText(forAll(), '100');
  expect(screen.getByText(/33.33 for each animal/)).toBeTruthy();
  expect(screen.getByText('Want to change price?')).toBeTruthy();
  // Saving the sheet without a change must leave the entered total as it is.
  await openSheet();
  await closeSheet('Save');
  expect(total()).toBe('100');

  await openSheet();
  await fireEvent.changeText(first(), '');
  await closeSheet('Save');
  await press('Perform Activity');
  await screen.findByText('Individual price(s) missing! A-1');
  // A new total gives every animal a share again, which fills the empty price of A-1 and removes
  // the error.
  await fireEvent.changeText(forAll(), '300');
  await waitFor(() => expect(screen.queryByText(/missing/)).toBeNull());
  await openSheet();
  // If the cancelled price were applied, the total would be 150 + 100 + 100 = 350 instead of 300.
  await fireEvent.changeText(first(), '150');
  await closeSheet('Cancel');
  expect(total()).toBe('300');

  await openSheet();
  await fireEvent.changeText(first(), '150.5.0');
  // The button is pressed directly because `closeSheet` would wait for a sheet that stays open on
  // an invalid price.
  await fireEvent.press(inSheet().getByRole('button', { name: 'Save' }));
  expect(inSheet().getByText('Enter digits with one decimal point at most')).toBeTruthy();
  // Types the price step by step, since the field must also accept the unfinished "150." on the
  // way to 150.5.
  for (const text of ['1', '15', '150', '150.', '150.5']) await fireEvent.changeText(first(), text);
  await closeSheet('Save');
  await waitFor(() => expect(total()).toBe('350.5'));
  expect(screen.queryByText(/for each animal/)).toBeNull();
  await press('Perform Activity');
  await waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());
  // Each sale stores the price of its own animal, while the income is one record with their sum:
  // 150.5 + 100 + 100 = 350.5.
  expect((await sale.manager.all()).map(({ cost }) => cost)).toEqual([150.5, 100, 100]);
  expect(await FinanceManager.all()).toMatchObject([{ amount: 350.5, financeDetailId: 8 }]);
});

test('a sale and its income are stored in the same transaction', async () => {
  await database.open();
  const selectedAnimals = await database.write((writer) =>
    AnimalManager.insert(writer, [{ sv_id: 0, visualId: 'A-7', animalTypeId: 2 }]),
  );
  await renderScreen(Sale, { params: { selectedAnimals } });
  await fireEvent.changeText(screen.getByLabelText('Sale Price'), '1234');
  const file = hardware.database('my_database');
  const count = (table: string) => file.prepare(`SELECT count(*) AS n FROM "${table}"`).get()?.n;
  // Sales minus finance records. Saving one of each leaves the difference unchanged, so a change
  // seen between transactions means that one was committed without the other.
  const unpaid = () => Number(count('saleManagementActivity')) - Number(count('finance'));
  const before = unpaid();
  const seen = new Set<number>();
  // Keeps the real method, bound to its object, because the spy replaces it and would otherwise
  // call itself.
  const step = hardware.step.bind(hardware);
  jest.spyOn(hardware, 'step').mockImplementation(() => {
    // Inside a transaction the counts may differ for a moment, so only the state outside of one is
    // recorded.
    if (!file.isTransaction) seen.add(unpaid());
    return step();
  });
  await press('Perform Activity');
  await waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());
  expect((await FinanceManager.all()).at(-1)).toMatchObject({ amount: 1234 });
  // Expecting exactly one value also proves that at least one sample was taken, as an empty set
  // would fail.
  expect([...seen]).toEqual([before]);
});

test('the entered weight and date of a single animal are stored', async () => {
  await database.open();
  const selectedAnimals = await database.write((writer) =>
    AnimalManager.insert(writer, [{ sv_id: 0, visualId: 'A-9', animalTypeId: 3 }]),
  );
  await renderScreen(Weaning, { params: { selectedAnimals } });
  // With a single animal there is nothing to distribute, so the button for individual weights is
  // hidden.
  expect(screen.queryByText('Want to change individual weights?')).toBeNull();
  await fireEvent.changeText(screen.getByLabelText('Weaning Weight'), '210.5');
  const day = await pickFirstDayOfLastMonth(/^Weaning Date/);
  await press('Perform Activity');
  await waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());
  const [calf] = selectedAnimals;
  // The weight and date are checked on the animal itself, not on the activity. `setHours` returns
  // milliseconds, so the date is expected as a number, with the hour set to 12.
  expect(await AnimalManager.byLocalId(calf?.id ?? '')).toMatchObject({
    weaningWeight: 210.5,
    weaningDate: day.setHours(12),
  });
});

test('an animal with an invalid value is shown even if it is at the end of the list', async () => {
  const tags = [...Array.from({ length: 40 }, (_, at) => `B-${at}`), 'A-1'];
  // These animals exist only as parameters. The test never performs the activity, so they need no
  // rows in the database.
  const selectedAnimals = tags.map((visualId) => ({ id: visualId, sv_id: 0, visualId }));
  await renderScreen(Sale, { params: { selectedAnimals }, actions: signedIn });
  await fireEvent.changeText(forAll(), '100');
  await press('Edit');
  // The lower-case search must find A-1, the last of 41 animals, so that `first` can return its
  // field.
  await fireEvent.changeText(inSheet().getByPlaceholderText('Search'), 'a-1');
  await fireEvent.changeText(first(), '1.2.3');
  await fireEvent.press(inSheet().getByRole('button', { name: 'Save' }));
  expect(inSheet().getByText('Enter digits with one decimal point at most')).toBeTruthy();
});
