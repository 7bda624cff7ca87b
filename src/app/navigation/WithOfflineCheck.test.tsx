import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { AppState, Text } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/store/store';
import { WithOfflineCheck } from './WithOfflineCheck';

const connect = (data: boolean) =>
  act(() => void store.dispatch({ type: 'NETWORK_SUCCESS', payload: { data } }));

function Videos() {
  const [topic, setTopic] = useState('Feeding');
  return <Text onPress={() => setTopic('Milking')}>{topic}</Text>;
}

test('after a video in another app, users find the list of videos as they left it', async () => {
  await connect(true);
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <WithOfflineCheck>
          <Videos />
        </WithOfflineCheck>
      </NavigationContainer>
    </Provider>,
  );
  await fireEvent.press(screen.getByText('Feeding'));
  // Android 15 disconnects each app that the user has left.
  AppState.currentState = 'background';
  await connect(false);
  AppState.currentState = 'active';
  await connect(true);
  expect(screen.getByText('Milking')).toBeOnTheScreen();
  await connect(false);
  expect(screen.getByText('No connection')).toBeOnTheScreen();
});
