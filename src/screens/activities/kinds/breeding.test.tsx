import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { addDays } from 'date-fns/addDays';
import { format } from 'date-fns/format';
import { startOfMonth } from 'date-fns/startOfMonth';
import { subMonths } from 'date-fns/subMonths';
import type { ComponentType } from 'react';
import { getCalfDrafts } from '@/core/activities/calfDrafts';
import { breeding } from '@/core/activities/kinds/breeding';
import { pastureMaintenance } from '@/core/activities/kinds/pastureMaintenance';
import { pregnancyCheck } from '@/core/activities/kinds/pregnancyCheck';
import { AnimalManager } from '@/core/animals/tableManager';
import { FinanceManager } from '@/core/finance/tableManagers';
import { database } from '@/database/database';
import { AddOrEditAnimalScreen } from '@/screens/animal/AddOrEditAnimalScreen';
import { routes } from '@/screens/routes';
import { renderScreen } from '../../../../tests/helpers/renderScreen';
import { hardware, newHardware } from '../../../../tests/helpers/simulatedPhoneHardware';
import { Breeding } from './Breeding';
import { Calving } from './Calving';
import { PastureMaintenance } from './PastureMaintenance';
import { PregnancyCheck } from './PregnancyCheck';

const button = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const pill = async (name: string | RegExp) =>
  fireEvent.press(await screen.findByRole('radio', { name }));
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
/** Opens a selection field of the form and selects the options with the given names. */
async function choose(field: string, ...names: string[]) {
  await fireEvent.press(screen.getAllByLabelText(new RegExp(`^${field}`))[0] as never);
  for (const name of names) await fireEvent.press(await screen.findByLabelText(name));
  if (names.length > 1) await button(`OK (${names.length})`);
}
const isClosed = () => waitFor(() => expect(screen.getByText('The tabs')).toBeTruthy());

const value = (entityType: string, sv_id: number, name: string) => ({
  id: `${entityType}${sv_id}`,
  sv_id,
  name,
  entityType,
});

beforeEach(() => hardware.replace(newHardware()));

async function open(Screen: ComponentType, params: object = {}, others = {}) {
  await database.open();
  const [bull, other, , ...cows] = await database.write((writer) =>
    AnimalManager.insert(writer, [
      { sv_id: 11, visualId: 'B-1', animalTypeId: 1, animalStatusId: 1 },
      { sv_id: 12, visualId: 'B-2', animalTypeId: 1, animalStatusId: 1 },
      { sv_id: 0, visualId: 'B-3', animalTypeId: 1, animalStatusId: 1 },
      { sv_id: 21, visualId: 'C-1', animalTypeId: 2, animalStatusId: 1 },
      { sv_id: 22, visualId: 'C-2', animalTypeId: 2, animalStatusId: 1 },
      { sv_id: 0, visualId: 'C-3', animalTypeId: 2, animalStatusId: 1 },
    ]),
  );
  await renderScreen(Screen, {
    params: { selectedAnimals: cows, animalIds: cows.map(({ sv_id }) => sv_id), ...params },
    others,
    actions: [
      { type: 'LOGIN_SUCCESS', payload: { user: { id: 4, fullName: 'Ann Lee' } } },
      {
        type: 'GENERAL_COMMON_ENUM',
        payload: {
          data: {
            BirthingEase: [value('BirthingEase', 1, 'Easy')],
            FinanceVendor: [value('FinanceVendor', 1, 'Vendor'), value('FinanceVendor', 2, 'Vet')],
          },
        },
      },
      {
        type: 'PASTURE_MAINTENANCE_TYPE',
        payload: { data: [value('maintenance', 3, 'Fence Repair')] },
      },
    ] as never,
  });
  return { bull, other, cows };
}

test('a breeding is stored without values of another method, and its total cost as an expense', async () => {
  const { cows } = await open(Breeding);
  await pill('IVF');
  await choose('Donor Cow', 'C-1 - N/A');
  await type('Name of Technician', 'Al');
  await button('Perform Activity');
  expect(await screen.findByText('Should not be less than 3 characters')).toBeTruthy();

  await pill('Natural');
  await choose('Bull', 'B-2 - N/A', 'B-1 - N/A');
  expect(screen.queryByLabelText('B-3 - N/A')).toBeNull();
  await choose('Finance Agent', 'Vet');
  await type('Breeding Cost', '100');
  await button('Perform Activity');
  await isClosed();

  const rows = await breeding.manager.all();
  expect(rows.map(({ animalLocalId }) => animalLocalId)).toEqual(cows.map(({ id }) => id));
  expect(rows[0]).toMatchObject({
    breedingMethod: 'Natural',
    bull: '[12,11]',
    bullVisualId: '["B-2","B-1"]',
    donorCow: 0,
    technicianName: '',
    cost: 100 / 3,
    financeAgentId: 2,
  });
  expect(await FinanceManager.all()).toMatchObject([{ amount: 100, financeVendorId: 2 }]);
});

test('a preselected vendor does not count as a change', async () => {
  await open(Breeding);
  expect(await screen.findByText('Vendor')).toBeTruthy();
  await button('Back');
  await isClosed();
});

test('a breeding cannot end before it starts', async () => {
  await open(Breeding);
  await fireEvent.press(screen.getByLabelText(/^End Date/));
  await button('Previous month');
  await fireEvent.press(screen.getByRole('radio', { name: /^01 / }));
  await button('Perform Activity');
  expect(await screen.findByText("The end can't be before the start")).toBeTruthy();
});

test('the calving of a heifer shows her breedings, of which the newest one before it is chosen', async () => {
  await database.open();
  const later = addDays(new Date(), 2).getTime();
  const selectedAnimals = await database.write(async (writer) => {
    await breeding.manager.insert(writer, [
      { animalId: 31, breedingMethod: 'IVF', movementDate: 1 },
      { animalId: 31, breedingMethod: 'Natural', movementDate: 2 },
      { animalId: 31, breedingMethod: 'AI', movementDate: later },
      { animalId: 32, breedingMethod: 'AI', movementDate: later },
    ]);
    return AnimalManager.insert(writer, [
      { sv_id: 31, visualId: 'H-1', animalTypeId: 4 },
      { sv_id: 32, visualId: 'H-2', animalTypeId: 4 },
    ]);
  });
  await open(Calving, { selectedAnimals });
  expect(await screen.findByRole('radio', { name: /IVF/, checked: false })).toBeTruthy();
  expect(screen.getByRole('radio', { name: /Natural/, checked: true })).toBeTruthy();

  screen.unmount();
  await renderScreen(Calving, { params: { selectedAnimals: selectedAnimals.slice(1) } });
  expect(await screen.findByRole('radio', { name: /AI/, checked: false })).toBeTruthy();
});

test('entered calves and their calving date are restored after a restart until the calving is saved or cancelled', async () => {
  const calving = { calves: [{ VISUAL_ID: 'T1', TYPE: 3, SEX: 2, STATUS: 1 }] };
  const { cows } = await open(Calving, calving);
  const drafts = async () => (await getCalfDrafts(cows[0]?.id ?? '')).calves;
  const reopen = async () => {
    screen.unmount();
    await renderScreen(Calving, { params: { selectedAnimals: cows } });
    return screen.findByText('T1');
  };
  await waitFor(async () => expect(await drafts()).toHaveLength(1));
  await reopen();
  await choose('Birthing Ease', 'Easy');
  await button('Perform Activity');
  await isClosed();
  expect(await drafts()).toEqual([]);
  expect((await AnimalManager.all()).filter(({ visualId }) => visualId === 'T1')).toHaveLength(1);

  screen.unmount();
  await renderScreen(Calving, { params: { selectedAnimals: cows, ...calving } });
  const date = startOfMonth(subMonths(new Date(), 1));
  await fireEvent.press(screen.getByLabelText(/^Calving Date/));
  await button('Previous month');
  await pill(format(date, 'dd MMMM, yyyy'));
  await reopen();
  expect(screen.getByLabelText(`Calving Date, ${format(date, 'dd MMM, yyyy')}`)).toBeTruthy();
  await button('Cancel');
  await button('Confirm');
  await waitFor(async () => expect(await drafts()).toEqual([]));
});

test('a new calving date also applies to calves that were born on the former one', async () => {
  const today = new Date();
  const moved = new Date(today.getFullYear(), today.getMonth() - 1, 1);
  const before = new Date(2020, 0, 5, 12);
  const calf = { TYPE: 3, SEX: 2, STATUS: 1 };
  await open(Calving, {
    calves: [
      { ...calf, VISUAL_ID: 'M1', BIRTH_DATE: today.getTime() },
      { ...calf, VISUAL_ID: 'M2', BIRTH_DATE: before.getTime() },
    ],
  });
  await fireEvent.press(screen.getByLabelText(/^Calving Date/));
  await button('Previous month');
  await pill(format(moved, 'dd MMMM, yyyy'));
  await choose('Birthing Ease', 'Easy');
  await button('Perform Activity');
  await isClosed();
  const born = async (tag: string) =>
    new Date(
      (await AnimalManager.all()).find(({ visualId }) => visualId === tag)?.birthDate ?? 0,
    ).toDateString();
  expect([await born('M1'), await born('M2')]).toEqual([
    moved.toDateString(),
    before.toDateString(),
  ]);
});

test('calves get the father from the chosen breeding, or from the user if it has no bull', async () => {
  await database.open();
  await database.write((writer) =>
    breeding.manager.insert(writer, [
      { animalId: 21, breedingMethod: 'AI', movementDate: 2 },
      { animalId: 21, breedingMethod: 'Natural', bull: '[11]', movementDate: 1 },
    ]),
  );
  const calf = { TYPE: 3, SEX: 1, STATUS: 2, BREED: 1 };
  const calves = ['M1', 'M2'].map((VISUAL_ID) => ({ ...calf, VISUAL_ID }));
  const others = { [routes.AddAnimal]: AddOrEditAnimalScreen };
  const { cows } = await open(Calving, { calves }, others);
  const openCalf = async () => {
    await fireEvent.press(await screen.findByRole('button', { name: 'Edit calf M1' }));
    await button('Tap to add more information');
  };
  await openCalf();
  await choose('Sire', 'B-1 - N/A');
  await button('Save');
  await openCalf();
  await choose('Sire', 'B-2 - N/A');
  await button('Save');

  await pill(/Natural/);
  await openCalf();
  await waitFor(() => expect(screen.getByLabelText('Sire')).toHaveTextContent(/B-1/));
  await button('Save');
  await pill(/AI/);
  await openCalf();
  expect(screen.getByLabelText(/^Sire/)).toHaveTextContent(/Select sire/);
  await button('Save');
  await pill(/Natural/);

  screen.unmount();
  await renderScreen(Calving, { params: { selectedAnimals: cows } });
  expect(await screen.findByRole('radio', { name: /Natural/, checked: true })).toBeTruthy();
  await choose('Birthing Ease', 'Easy');
  await button('Perform Activity');
  await isClosed();
  const stored = (await AnimalManager.all()).filter(({ visualId }) => /^M/.test(visualId ?? ''));
  expect(stored.map(({ sireId }) => sireId)).toEqual([11, 11]);
});

test('the result "Open" removes the expected calving date', async () => {
  const { cows } = await open(PregnancyCheck);
  await pill('Pregnant');
  await fireEvent.press(screen.getByLabelText(/^Expected Calving Date/));
  await button('Today');
  await button('Perform Activity');
  await isClosed();
  const [id] = cows.map((cow) => cow.id);
  const cow = () => AnimalManager.byLocalId(id as string);
  expect((await cow())?.expectedCalvingDate).toBeGreaterThan(0);

  screen.unmount();
  await renderScreen(PregnancyCheck, { params: { selectedAnimals: cows } });
  await pill('Pregnant');
  await fireEvent.press(screen.getByLabelText(/^Expected Calving Date/));
  await button('Today');
  await pill('Open');
  await button('Perform Activity');
  await isClosed();
  expect(await cow()).toMatchObject({ breedStatusName: 'Open', expectedCalvingDate: null });
  expect((await pregnancyCheck.manager.all()).at(-1)).toMatchObject({ pregnancyDuration: 0 });
});

test('the cost of a maintenance is divided among its pastures', async () => {
  // Hides the error that is logged because the types of pasture maintenance can't be loaded without
  // a server.
  jest.spyOn(console, 'log').mockImplementation();
  const pastures = [1, 2, 3].map((sv_id) => ({ id: `p${sv_id}`, sv_id, name: `Paddock ${sv_id}` }));
  await open(PastureMaintenance, { pastures, selectedAnimals: undefined });
  await choose('Maintenance Type', 'Fence Repair');
  await type('Maintenance Cost', '90');
  await button('Perform Activity');
  await isClosed();
  expect(await pastureMaintenance.manager.all()).toMatchObject(
    pastures.map(({ sv_id }) => ({ pastureId: sv_id, maintenanceTypeId: 3, maintenanceCost: 30 })),
  );
  expect((await FinanceManager.all()).at(-1)).toMatchObject({ amount: 90, financeVendorId: 1 });
});
