import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { BackHandler } from 'react-native';
import { Provider } from 'react-redux';
import { database } from '@/database/database';
import { api } from '@/services/api';
import { RequestError } from '@/services/http/responseEnvelopeAndErrors';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { openRoute } from '../navigation';
import { AddRanchScreen } from './RanchAndFirstAnimalSetup';

const Stack = createNativeStackNavigator();

const response = (result: unknown) => ({ success: true, result }) as never;
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('leads from the ranch name to the first animal, and keeps both when users go back', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  await database.open();
  const newRanch = jest.spyOn(api, 'ADD_RANCH').mockRejectedValueOnce(new RequestError('Taken'));
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="AddRanch" component={AddRanchScreen} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await press('Next');
  expect(screen.getByText('Please enter Ranch Name.')).toBeTruthy();
  await fireEvent.changeText(screen.getByLabelText('Ranch Name'), 'Green Hill');
  await press('Next');
  expect(hardware.current.alerts.at(-1)?.text).toBe('Taken');

  newRanch.mockResolvedValueOnce(response({ id: 3, name: 'Green Hill' }));
  await press('Next');
  await fireEvent.changeText(await screen.findByLabelText('Ear Tag'), 'A1');

  await press('Back');
  expect(screen.getByText('Green Hill')).toBeTruthy();
  await press('Next');
  expect(newRanch).toHaveBeenCalledTimes(2);
  expect(screen.getByLabelText('Ear Tag').props.value).toBe('A1');
});

test('the back button closes a screen above the setup and keeps the step', async () => {
  const listeners: Parameters<typeof BackHandler.addEventListener>[1][] = [];
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    listeners.push(listener);
    return { remove: () => void listeners.splice(listeners.indexOf(listener), 1) };
  });
  // Android calls the newest listener first, until one has handled the press.
  const pressBackButton = () =>
    act(() => void listeners.toReversed().some((handle) => handle({} as never)));
  await renderScreen(() => null, {
    actions: [{ type: 'ADD_RANCH_SUCCESS', payload: { ranch: { id: 3, name: 'Green Hill' } } }],
    others: { AddRanch: AddRanchScreen },
  });
  await act(() => openRoute('AddRanch'));
  await act(() => openRoute('RanchPreferences'));
  await pressBackButton();
  expect(screen.queryByText('The screen Ranch Preferences')).toBeNull();
  expect(screen.getByLabelText('Ear Tag')).toBeTruthy();
  await pressBackButton();
  expect(screen.queryByLabelText('Ear Tag')).toBeNull();
});
