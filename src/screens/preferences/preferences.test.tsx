import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { RanchPreferences } from '@/core/preferences/tableManager';
import { database } from '@/database/database';
import { api } from '@/services/api';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { RanchPreferencesScreen } from './RanchPreferencesScreen';

const press = async (name: string | RegExp) =>
  fireEvent.press((await screen.findAllByRole('button', { name })).at(-1) as never);
const choose = async (unit: string) => {
  await press(/^Weight Unit/);
  await fireEvent.press(await screen.findByRole('radio', { name: unit }));
  await waitFor(() => expect(screen.queryByRole('radio', { name: unit })).toBeNull());
};

const list = (weight: string, tags: string) => [
  {
    fieldKey: 'WeightUnit',
    fieldName: 'Weight Unit',
    fieldValue: weight,
    fieldType: 'Select',
    defaultChoices: [
      { id: 1, name: 'Pounds', description: 'lb' },
      { id: 2, name: 'Kilograms', description: 'kg' },
    ],
  },
  { fieldKey: 'Tags', fieldName: 'Same Tags', fieldValue: tags, fieldType: 'Bool' },
  { fieldKey: 'Odd', fieldName: 'Odd', fieldValue: 'kept', fieldType: 'Text' },
];
const actions = (roleId: number, userPreferences = list('1', '1')) =>
  [
    { type: 'LOGIN_SUCCESS', payload: { user: { id: 1, roleId } } },
    { type: 'USER_PREFERENCES', payload: { data: { userPreferences } } },
  ] as never[];

beforeAll(() => hardware.setConnected(false));

test('changing a unit asks for confirmation, and the other preferences stay as they are', async () => {
  await renderScreen(RanchPreferencesScreen, { actions: actions(1) });
  await choose('Kilograms');
  await choose('Pounds');
  await press('Back');
  expect(await screen.findByText('The tabs')).toBeTruthy();

  await screen.unmount();
  await database.write((writer) =>
    RanchPreferences.set(writer, { userPreferences: list('1', '1') as never }),
  );
  await renderScreen(RanchPreferencesScreen, { actions: actions(1) });
  await choose('Kilograms');
  // The user deselects "Yes".
  await fireEvent.press(screen.getByRole('radio', { name: 'Yes' }));
  await press('Save');
  expect(await screen.findByText(/will not convert the existing values/)).toBeTruthy();
  await press('Confirm');
  expect(await screen.findByText('Preferences updated successfully!')).toBeTruthy();
  expect((await RanchPreferences.get())?.userPreferences).toEqual(list('2', '0'));
});

test('the form shows preferences that are downloaded while it is open', async () => {
  await renderScreen(RanchPreferencesScreen, { actions: actions(1, []) });
  expect(screen.queryByText('Pounds')).toBeNull();
  const [, downloaded] = actions(1);
  await act(() => store.dispatch(downloaded as never));
  expect(screen.getByText('Pounds')).toBeTruthy();
  expect(screen.getByRole('radio', { name: 'Yes' })).toBeChecked();
});

test('a unit that the user restores after an error is saved', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(api, 'GET_RANCH_PREFERENCES').mockRejectedValueOnce(new Error('Out of order'));
  await database.write((writer) =>
    RanchPreferences.set(writer, { userPreferences: list('1', '1') as never }),
  );
  hardware.setConnected(true);
  await renderScreen(RanchPreferencesScreen, { actions: actions(1) });
  await choose('Kilograms');
  await press('Save');
  await press('Confirm');
  await screen.findByText('Out of order');
  hardware.setConnected(false);
  await choose('Pounds');
  await press('Save');
  expect(await screen.findByText('Preferences updated successfully!')).toBeTruthy();
  expect((await RanchPreferences.get())?.userPreferences).toEqual(list('1', '1'));
});

test('a worker cannot change the preferences', async () => {
  await renderScreen(RanchPreferencesScreen, { actions: actions(2) });
  expect(await screen.findByText('Pounds')).toBeTruthy();
  expect(screen.getByText('Yes')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
  expect(screen.queryByRole('radio')).toBeNull();
});
