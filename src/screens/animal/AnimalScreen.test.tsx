import { act, fireEvent, screen } from '@testing-library/react-native';
import { weightMeasurement } from '@/core/activities/kinds/weighings';
import { AnimalManager } from '@/core/animals/tableManager';
import { TaskManager } from '@/core/tasks/tableManagers';
import { replaceTaskLinks } from '@/core/tasks/taskLinks';
import { database } from '@/database/database';
import { api } from '@/services/api';
import { RequestError } from '@/services/http/responseEnvelopeAndErrors';
import type { Animal } from '@/store/recordTypes';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { AnimalScreen } from './AnimalScreen';

const actions = [{ type: 'NETWORK_SUCCESS', payload: { data: true } }] as never;

/** Stores an animal and opens its screen. The screen receives only an id of the animal. */
async function open(animal: Partial<Animal>, animalId: Partial<Animal> = { sv_id: 7 }) {
  await database.open();
  await database.clear();
  const known = { sv_id: 7, visualId: 'A-7', animalStatusId: 1, animalStatus: 'Active' };
  await database.write((writer) => AnimalManager.insert(writer, [{ ...known, ...animal }]));
  await renderScreen(AnimalScreen, { params: { animalId }, actions });
  await screen.findByRole('heading', { name: 'A-7' });
}
const showsLabel = (label: string) => screen.queryByText(`${label}:`) !== null;

const allLabels = [
  'Sex',
  'Breeding Status',
  'Expected Calving Date',
  'Castration Date',
  'Death Causes',
];

test.each<[string, Partial<Animal>, string[]]>([
  ['a bull', { animalTypeId: 1, breedStatusId: 3 }, []],
  ['an open cow', { animalTypeId: 2, breedStatusId: 1 }, ['Breeding Status']],
  ['a pregnant heifer', { animalTypeId: 4, breedStatusId: 3 }, ['Expected Calving Date']],
  [
    'a steer calf',
    { animalTypeId: 3, animalGenderId: 3 },
    ['Sex', 'Breeding Status', 'Castration Date'],
  ],
  [
    'a dead steer calf',
    {
      animalTypeId: 3,
      animalGenderId: 3,
      animalStatusId: 2,
      deathCauses: '[{"id":1,"name":"Bloat"},{"id":2,"name":"Pneumonia"}]',
    },
    ['Sex', 'Breeding Status', 'Death Causes'],
  ],
])('the profile of %s shows only the fields that apply', async (_, animal, labels) => {
  await open(animal);
  expect(allLabels.filter(showsLabel)).toEqual(labels);
});

test('the profile shows the current names of a renamed breed and cause of death', async () => {
  await open({
    breedId: 8,
    breed: 'Longhorm',
    animalStatusId: 2,
    deathCauses: '[{"id":9,"name":"Wolfe"},{"id":10,"name":"Bloat"}]',
  });
  screen.getByText('Longhorm');
  const payload = {
    Breed: [{ id: 'b', sv_id: 8, name: 'Longhorn' }],
    DeathCause: [{ id: 'd', sv_id: 9, name: 'Wolf' }],
  };
  await act(() => store.dispatch({ type: 'GET_COMMON_ENUM_SUCCESS', payload } as never));
  screen.getByText('Longhorn');
  screen.getByText('Wolf, Bloat');
});

test.each([
  ['today, in the morning', 5, 9, 'about 9 hours'],
  ['two days ago, in the evening', 3, 20, '2 days'],
])('the profile shows the age of a calf that was born %s', async (_, birthDay, hour, age) => {
  jest.useFakeTimers({ now: new Date(2026, 2, 5, hour), advanceTimers: true });
  await open({ birthDate: new Date(2026, 2, birthDay, 12).getTime() });
  jest.useRealTimers();
  expect(screen.getByText(age)).toBeTruthy();
});

test('an expanded month of the timeline shows a new activity, and stays expanded behind the profile', async () => {
  await open({});
  const [animal] = await AnimalManager.all();
  const weigh = (day: number) => {
    const date = new Date(2024, 2, day);
    return weightMeasurement.add({
      userId: 5,
      activityType: 'Weight Measurement',
      activityDate: date.getTime(),
      activityCreatedOn: date.getTime(),
      movementDate: date,
      animals: [{ id: 7, animalLocalId: animal?.id, weight: String(100 * day), date }],
    } as never);
  };
  const openTab = (name: string) => fireEvent.press(screen.getByRole('tab', { name }));
  await weigh(3);
  await openTab('Timeline');
  await fireEvent.press(await screen.findByRole('button', { name: /March 2024/ }));
  await screen.findByText(/Weight: 300/);
  await weigh(4);
  await act(() => store.dispatch({ type: 'SYNC_SUCCESS_SUCCESS', payload: { toast: false } }));
  await screen.findByText(/Weight: 400/);
  await openTab('Profile');
  expect(screen.queryByText(/Weight: 400/)).toBeNull();
  await openTab('Timeline');
  expect(screen.getByText(/Weight: 400/)).toBeTruthy();
});

test('an animal shows its own alert and calving, even if many others have one', async () => {
  await open({ animalTypeId: 2 });
  await database.write(async (writer) => {
    for (const [at, entityId] of [7, 1, 2, 3, 4, 5].entries()) {
      await AnimalManager.insert(writer, entityId === 7 ? [] : [{ sv_id: entityId }]);
      const plan = { isSystemGenerated: 1, dueDate: 1000 - at, created_at: at };
      const tasks = await TaskManager.insert(writer, [
        { ...plan, taskTypeDesc: '3' },
        { ...plan, taskTypeDesc: '12' },
      ]);
      const links = [{ entityName: 'Cattle', entityId }];
      await replaceTaskLinks(
        writer,
        tasks.map((task) => ({ task, links })),
      );
    }
  });
  await screen.unmount();
  await renderScreen(AnimalScreen, { params: { animalId: { sv_id: 7 } }, actions });
  await screen.findByText('1');
  await fireEvent.press(screen.getByRole('button', { name: 'View' }));
  await fireEvent.press(await screen.findByRole('button', { name: /^Ignore: A-7/ }));
  await screen.findByText('0');
  await fireEvent.press(screen.getByRole('tab', { name: 'Calving' }));
  await screen.findByText('Critical Priority');
});

test('an animal counts as deleted only after the server has confirmed it', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  await open({ animalTypeId: 2 });
  const remove = jest
    .spyOn(api, 'DELETE_ANIMAL')
    .mockRejectedValueOnce(new RequestError('Not yours.'));
  const confirm = async () => {
    await fireEvent.press(screen.getByRole('button', { name: 'Delete animal' }));
    await fireEvent.press(await screen.findByRole('button', { name: 'Confirm' }));
  };
  await confirm();
  expect(await screen.findByText('Not yours.')).toBeTruthy();

  remove.mockResolvedValueOnce({ success: true, result: null } as never);
  await confirm();
  expect(await screen.findByText('Animal deleted successfully!')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Edit' })).toBeNull();
});

test('a sold animal can be edited only if the server has refused it', async () => {
  await open({ id: 'refused', sv_id: 0, animalStatusId: 3 }, { id: 'refused' });
  expect(await screen.findByRole('button', { name: 'Edit' })).toBeTruthy();
  await open({ animalStatusId: 3 });
  await screen.findByRole('button', { name: 'Delete animal' });
  expect(screen.queryByRole('button', { name: 'Edit' })).toBeNull();
});
