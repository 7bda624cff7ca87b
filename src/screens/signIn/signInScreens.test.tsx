import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/store/store';
import { sentEvents } from '../../../tests/doubles/analytics';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { signInScreens } from './signInScreens';

const Stack = createNativeStackNavigator();

const sentTexts = () =>
  sentEvents.events.map(({ name, properties }) => [name, properties['Event Description:']]);

test('sends analytics events for skipping the introduction and signing in with Google', async () => {
  hardware.setConnected(true);
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator screenOptions={{ headerShown: false }} initialRouteName="OnBoarding">
          {Object.entries(signInScreens).map(([name, component]) => (
            <Stack.Screen key={name} name={name} component={component} />
          ))}
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await fireEvent.press(screen.getByRole('button', { name: 'Skip' }));
  await fireEvent.press(await screen.findByRole('button', { name: 'Sign in with Google' }));
  await waitFor(() =>
    expect(sentTexts()).toEqual([
      ['Onboarding_screens_skipfirst', 'First page skipped'],
      [
        'Onboarding_screens_time',
        expect.stringMatching(/^Time spent on Onboarding screens : 0 minutes and \d+ seconds\.$/),
      ],
      ['social_login_google_click', 'To check how many users clicked google login'],
      ['login_type', 'Social'],
      ['login_social_type', 'Google'],
      ['login_date', expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)],
    ]),
  );
  expect(store.getState().user.launchFirst).toBe(true);
});
