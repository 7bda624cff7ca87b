import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { Button } from '@/components/Button';
import { database } from '@/database/database';
import { api } from '@/services/api';
import { Refusal } from '@/services/http/envelope';
import { store } from '@/store/store';
import { hardware } from '../../../tests/hardware';
import { AddRanchScreen, type FirstAnimalProps } from './AddRanchScreen';

const Stack = createNativeStackNavigator();

const AnimalStep = ({ onBack, onAdded }: FirstAnimalProps) => (
  <>
    <Button label="Back" onPress={onBack} />
    <Button label="Save" onPress={onAdded} />
  </>
);

const answer = (result: unknown) => ({ success: true, result }) as never;
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('leads from the name of the ranch to its first animal, and on', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  await database.open();
  const newRanch = jest.spyOn(api, 'ADD_RANCH').mockRejectedValueOnce(new Refusal('Taken'));
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="AddRanch">
            {() => <AddRanchScreen AnimalStep={AnimalStep} />}
          </Stack.Screen>
          <Stack.Screen name="Drawer">{() => <Text>The herd</Text>}</Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await press('Next');
  expect(screen.getByText('Please enter Ranch Name.')).toBeTruthy();
  await fireEvent.changeText(screen.getByLabelText('Ranch Name'), 'Green Hill');
  await press('Next');
  expect(hardware.current.alerts.at(-1)?.text).toBe('Taken');

  newRanch.mockResolvedValueOnce(answer({ id: 3, name: 'Green Hill' }));
  await press('Next');
  await screen.findByRole('button', { name: 'Save' });

  await press('Back');
  expect(screen.getByText('Green Hill')).toBeTruthy();
  await press('Next');
  expect(newRanch).toHaveBeenCalledTimes(2);

  await press('Save');
  await waitFor(() => expect(screen.getByText('The herd')).toBeTruthy());
});
