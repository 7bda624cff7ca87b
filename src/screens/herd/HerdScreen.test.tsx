import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { eq } from 'drizzle-orm';
import { Keyboard } from 'react-native';
import { AnimalCard } from '@/components/animals/AnimalCard';
import {
  addMatchingAnimalsToSelection,
  clearAnimalSelection,
  replaceSelectedAnimals,
} from '@/core/animals/animalSelection';
import { AnimalManager } from '@/core/animals/tableManager';
import { database } from '@/database/database';
import { animal } from '@/database/tables/animalsAndRanch';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { navigation } from '../navigation';
import { HerdScreen } from './HerdScreen';

jest.mock('@/components/animals/AnimalCard', () => {
  const { AnimalCard } = jest.requireActual('@/components/animals/AnimalCard');
  return { AnimalCard: jest.fn(AnimalCard) };
});

const values = (...names: string[]) => names.map((name, at) => ({ id: name, sv_id: at + 1, name }));
const lists = {
  AnimalStatus: values('Active', 'Dead', 'Sold'),
  AnimalType: values('Bull', 'Cow', 'Calf'),
  AnimalGender: values('Bull Calf', 'Heifer'),
  WeaningStatus: values('Weaned', 'Unweaned'),
};
const activityTypes = [{ id: 'm', sv_id: 25, activityKey: 'MilkingSession', name: 'Milking' }];

beforeEach(async () => {
  hardware.setConnected(false);
  jest.spyOn(console, 'log').mockImplementation();
  await database.open();
  await database.clear();
  await database.write((writer) =>
    AnimalManager.insert(
      writer,
      [
        { visualId: 'Cow 1', sv_id: 1, animalTypeId: 2 },
        { visualId: 'Calf 1', animalTypeId: 3 },
        { visualId: 'Calf 2', animalTypeId: 3 },
        { visualId: 'Sold 1', sv_id: 2, animalTypeId: 2, animalStatusId: 3 },
      ].map((animal) => ({ animalStatusId: 1, ...animal })),
    ),
  );
  await renderScreen(HerdScreen, {
    actions: [
      { type: 'ASSERT_FILTERS', payload: {} },
      { type: 'GENERAL_COMMON_ENUM', payload: { data: lists } },
      { type: 'ACTIVITIES_TYPE', payload: { data: activityTypes } },
    ] as never,
  });
  await screen.findByRole('heading', { name: 'Cattle (4)' });
});

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const select = (tag: string) =>
  fireEvent.press(screen.getByRole('checkbox', { name: `Select ${tag}` }));
const selectedTags = () =>
  store.getState().animal.selectedAnimalList.map(({ visualId }) => visualId);

test('pressing an animal opens it, or selects it if another one is already selected', async () => {
  await select('Calf 1');
  await press('Calf 2');
  await press('Sold 1');
  // The two calves in the test data have no server id. The app must still treat them as two
  // different animals.
  expect(selectedTags()).toEqual(['Calf 1', 'Calf 2']);
  await press('Select All');
  await waitFor(() => expect(selectedTags().sort()).toEqual(['Calf 1', 'Calf 2', 'Cow 1']));
  await press('Deselect All');
  await press('Cow 1');
  expect(await screen.findByText('The screen AnimalDetails')).toBeTruthy();
});

test('selecting an animal renders only its own card again', async () => {
  for (const tag of ['Cow 1', 'Calf 1']) {
    jest.mocked(AnimalCard).mockClear();
    await select(tag);
    expect(AnimalCard).toHaveBeenCalledTimes(1);
  }
  await press('Deselect All');
});

test('the keyboard of a search does not cover the buttons for the selected animal', async () => {
  const closeKeyboard = jest.spyOn(Keyboard, 'dismiss');
  await select('Cow 1');
  expect(closeKeyboard).toHaveBeenCalledTimes(1);
  expect(screen.getByText('More Activities')).toBeTruthy();
});

const tags = () => screen.getAllByText(/^(Cow|Calf|Sold) \d$/).map(({ children }) => children[0]);
/** Selects a cow as the dashboard does. She is then the first of the list. */
async function selectCowOnDashboard() {
  const cows = await AnimalManager.byServerIds([1]);
  await act(() => {
    store.dispatch({ type: 'ASSERT_FILTERS', payload: { STATUS: [1], SELECTED_ANIMALS: [1] } });
    store.dispatch(replaceSelectedAnimals(cows));
  });
  await waitFor(() => expect(tags()).toEqual(['Cow 1', 'Calf 1', 'Calf 2']));
}

test('a search does not list deselected animals', async () => {
  await selectCowOnDashboard();
  await press('Deselect All');
  await fireEvent.changeText(screen.getByPlaceholderText('Search animals by Ear Tag...'), 'Calf 2');
  await waitFor(() => expect(tags()).toEqual(['Calf 2']), { timeout: 5000 });
});

test('a filter lists only matches, even if another screen has selected animals', async () => {
  await selectCowOnDashboard();
  await fireEvent.press(screen.getByRole('button', { name: /^Filters/ }));
  await fireEvent.press(screen.getByRole('checkbox', { name: 'Calf' }));
  await press('APPLY');
  await waitFor(() => expect(tags()).toEqual(['Calf 1', 'Calf 2']));
});

test('the phone’s back button removes the filters of the list, which another herd list would show', async () => {
  await act(() => store.dispatch({ type: 'ASSERT_FILTERS', payload: { TYPE: [3] } }));
  await act(() => navigation.goBack());
  expect(store.getState().animal.animalFilters).toMatchObject({ TYPE: null, STATUS: [1] });
});

test('a selected calf stays selected when it gets its server id', async () => {
  await select('Calf 1');
  await database.write((writer) =>
    AnimalManager.updateWhere(writer, eq(animal.visualId, 'Calf 1'), {
      sv_id: 9,
      visualId: 'Calf 9',
    }),
  );
  await act(() => store.dispatch({ type: 'SYNC_SUCCESS_SUCCESS', payload: { toast: false } }));
  expect(await screen.findByRole('checkbox', { name: 'Select Calf 9' })).toBeChecked();
  await select('Calf 9');
  expect(selectedTags()).toEqual([]);
});

test('animals that another user has sold or deleted are deselected after a sync', async () => {
  for (const tag of ['Cow 1', 'Calf 1', 'Calf 2']) await select(tag);
  await database.write(async (writer) => {
    await AnimalManager.updateWhere(writer, eq(animal.visualId, 'Cow 1'), { animalStatusId: 3 });
    await AnimalManager.updateWhere(writer, eq(animal.visualId, 'Calf 1'), { isDeleted: true });
  });
  await act(() => store.dispatch({ type: 'SYNC_SUCCESS_SUCCESS', payload: { toast: false } }));
  await waitFor(() => expect(selectedTags()).toEqual(['Calf 2']));
});

test('"Select All" adds the matches of the typed search text, even before the list shows them', async () => {
  await select('Calf 1');
  const search = (text: string) =>
    fireEvent.changeText(screen.getByPlaceholderText(/^Search/), text);
  await search('Cow');
  await press('Select All');
  await waitFor(() => expect(selectedTags()).toEqual(['Calf 1', 'Cow 1']));
  await search('Calf');
  await press('Select All');
  await waitFor(() => expect(selectedTags().sort()).toEqual(['Calf 1', 'Calf 2', 'Cow 1']));
});

test('deselecting while all animals are being selected leaves none selected', async () => {
  await select('Calf 1');
  const all = store.dispatch(addMatchingAnimalsToSelection({}));
  store.dispatch(clearAnimalSelection());
  await act(() => all);
  expect(selectedTags()).toEqual([]);
});

test('all animals are selected even if the selected ones were read again meanwhile', async () => {
  await select('Calf 1');
  const all = store.dispatch(addMatchingAnimalsToSelection({}));
  store.dispatch(replaceSelectedAnimals(store.getState().animal.selectedAnimalList));
  await act(() => all);
  expect(selectedTags()).toHaveLength(3);
});

const filterLabels = [
  'Breeding Status',
  'Sex',
  'Location',
  'Weaning Status',
  'Death Cause',
  'Supplier',
  "Owner's name",
];

test('the filter sheet shows only fields that fit the other filters', async () => {
  await press('Filters');
  const tick = (name: string) => fireEvent.press(screen.getByRole('checkbox', { name }));
  const shownLabels = () =>
    filterLabels.filter((label) => screen.queryAllByLabelText(new RegExp(`^${label}`)).length);
  expect(shownLabels()).toEqual(['Location']);
  await tick('Calf');
  expect(shownLabels()).toEqual(['Sex', 'Location', 'Weaning Status']);
  await tick('Cow');
  await tick('Dead');
  expect(shownLabels()).toEqual(['Breeding Status', 'Sex', 'Death Cause']);
  await fireEvent.press(screen.getByRole('radio', { name: 'Purchase' }));
  expect(shownLabels()).toContain('Supplier');
  await press('APPLY');
  await screen.findByText('No Result Found');
});

test('tells the owner of a new ranch to add an animal, although the default filters are set', async () => {
  await database.clear();
  await renderScreen(HerdScreen, {
    actions: [{ type: 'ASSERT_FILTERS', payload: { STATUS: [1] } }] as never,
  });
  expect(await screen.findByText('Tap on the Add Animal button to get started!')).toBeTruthy();
});
