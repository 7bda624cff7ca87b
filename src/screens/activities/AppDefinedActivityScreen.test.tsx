import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { castration } from '@/core/activities/kinds/castration';
import { replaceSelectedAnimals } from '@/core/animals/animalSelection';
import { AnimalManager } from '@/core/animals/tableManager';
import { database } from '@/database/database';
import type { Animal } from '@/store/recordTypes';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { navigation, openActivityForm, openRoute } from '../navigation';
import { Castration } from './kinds/Castration';

jest.mock('@/platform/hasBackButton', () => ({ hasBackButton: true }));

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const pressFirst = (name: RegExp) => fireEvent.press(screen.getAllByLabelText(name)[0] as never);
const isClosed = () => waitFor(() => expect(screen.queryByText('Castration')).toBeNull());

const open = async (params: object = {}) => {
  await database.open();
  const selectedAnimals = await database.write((writer) =>
    AnimalManager.insert(writer, [
      { sv_id: 7, visualId: 'A-1', animalTypeId: 3 },
      { sv_id: 0, visualId: 'A-2', animalTypeId: 3 },
    ]),
  );
  const user = { id: 4, fullName: 'Ann Lee' };
  const methods = [{ id: 'm', sv_id: 3, name: 'Banding', entityType: 'ActivityCastrationType' }];
  await renderScreen(Castration, {
    params: { selectedAnimals, ...params },
    others: { CastrationActivity: Castration },
    actions: [
      { type: 'LOGIN_SUCCESS', payload: { user } },
      { type: 'GENERAL_COMMON_ENUM', payload: { data: { ActivityCastrationType: methods } } },
    ] as never,
  });
  return selectedAnimals;
};

test('an activity can be saved again after an error, and is stored only once', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  const animals = await open({ taskId: 'unknown' });
  await press('Perform Activity');
  expect(await screen.findByText('Required')).toBeTruthy();
  await pressFirst(/^Castration Method/);
  await fireEvent.press(await screen.findByRole('radio', { name: 'Banding' }));

  const save = jest.spyOn(database, 'write').mockRejectedValueOnce(new Error('The disk is full'));
  await press('Perform Activity');
  expect(await screen.findByText('The disk is full')).toBeTruthy();
  save.mockRestore();

  // Simulates that the screen stays open after saving and the user presses the button again. The
  // activity must be stored only once.
  const leave = jest.spyOn(navigation, 'dispatch').mockImplementationOnce(() => undefined);
  await press('Perform Activity');
  await waitFor(() => expect(leave).toHaveBeenCalled());
  await press('Perform Activity');
  await isClosed();
  const rows = await castration.manager.all();
  expect(
    rows.map(({ animalLocalId, activityCastrationType }) => [
      animalLocalId,
      activityCastrationType,
    ]),
  ).toEqual(animals.map(({ id }) => [id, 'Banding']));
  expect(store.getState().activity.message).toContain('performed successfully');
});

test('a screen that was opened while an activity is stored stays open', async () => {
  await open();
  await pressFirst(/^Castration Method/);
  await fireEvent.press(await screen.findByRole('radio', { name: 'Banding' }));
  const write = database.write.bind(database);
  jest.spyOn(database, 'write').mockImplementationOnce((work) => {
    openRoute('Reports');
    return write(work);
  });
  await press('Perform Activity');
  expect(await screen.findByText('The screen Reports')).toBeTruthy();
  await act(() => navigation.goBack());
  await isClosed();
  expect(screen.getByText('The tabs')).toBeTruthy();
});

test('leaving the form asks before entered text is lost', async () => {
  await open();
  await fireEvent.changeText(screen.getByLabelText('Notes'), 'Calm');
  await press('Back');
  expect(await screen.findByText('You have unsaved data')).toBeTruthy();
  expect(screen.getByDisplayValue('Calm')).toBeTruthy();
  await press('Confirm');
  await isClosed();
  expect(screen.getByText('The tabs')).toBeTruthy();
});

test('"Cancel" and the system\'s back button ask even if the form is empty, the arrow in the header does not', async () => {
  await open();
  for (const leave of [() => press('Cancel'), () => act(() => navigation.goBack())]) {
    await leave();
    expect(await screen.findByText('You have unsaved data')).toBeTruthy();
    await fireEvent.press(screen.getAllByRole('button', { name: 'Cancel' })[0] as never);
    await waitFor(() => expect(screen.queryByText('You have unsaved data')).toBeNull());
  }
  await press('Back');
  await isClosed();
});

test.each([
  ['keeps the selected animals, so that the user can correct the selection', 'Back', 2],
  ['clears the selected animals', 'Cancel', 0],
])('leaving a changed activity %s (%s)', async (_, button, selected) => {
  const animals = await open({ fromChooseActivity: true });
  await act(() => store.dispatch(replaceSelectedAnimals(animals)));
  await fireEvent.changeText(screen.getByLabelText('Notes'), 'Calm');
  await press(button);
  await press('Confirm');
  await isClosed();
  expect(store.getState().animal.selectedAnimalList).toHaveLength(selected);
});

/** Opens a castration as a push notification does. */
const openFromPush = (selectedAnimals: Animal[]) =>
  act(() => openActivityForm({ activityKey: 'Castration', formKey: null }, { selectedAnimals }));

test('an untouched activity closes without a question after one from a push notification was saved', async () => {
  const animals = await open();
  await openFromPush(animals.slice(1));
  await pressFirst(/^Castration Method/);
  await fireEvent.press(await screen.findByRole('radio', { name: 'Banding' }));
  await press('Perform Activity');
  await isClosed();
  expect(screen.getByText('The tabs')).toBeTruthy();
});

test("an activity from a push notification doesn't replace the form that is being filled in", async () => {
  const animals = await open();
  await openFromPush(animals.slice(0, 1));
  await fireEvent.changeText(screen.getByLabelText('Notes'), 'Calm');
  await openFromPush(animals.slice(1));
  expect(screen.queryByDisplayValue('Calm')).toBeNull();
  await press('Back');
  expect(await screen.findByDisplayValue('Calm')).toBeTruthy();
  expect(screen.getByText('A-1')).toBeTruthy();
});
