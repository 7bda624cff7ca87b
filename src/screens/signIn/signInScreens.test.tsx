import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { setLoginData, signOutKeepingRecords } from '@/core/session/startAndEndSession';
import { TaskManager } from '@/core/tasks/tableManagers';
import { database } from '@/database/database';
import { api } from '@/services/api';
import type { SignInResponse } from '@/services/apiTypes';
import type { Envelope } from '@/services/http/responseEnvelopeAndErrors';
import { store } from '@/store/store';
import { sentEvents } from '../../../tests/doubles/analytics';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { signInScreens } from './signInScreens';
import { WorkerSignupScreen } from './WorkerSignupScreen';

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

test('a new worker who keeps the unsent records of another user gets to the sign-in form', async () => {
  const createUser = (id: number, fullName: string) => ({ id, fullName, email: '', roleId: 2 });
  await database.open();
  await store.dispatch(setLoginData({ token: 'T', user: createUser(7, 'Sam') }));
  await database.write((writer) => TaskManager.insertOnly(writer, [{ name: 'Fence' }]));
  await store.dispatch(signOutKeepingRecords());
  const accepted = { success: true, result: { token: 'U', user: createUser(8, 'Ann') } };
  jest.spyOn(api, 'WORKER_SIGNUP').mockResolvedValue(accepted as Envelope<SignInResponse>);

  const params = { token: 'I', userId: '8', Email: 'ann@example.com', FullName: 'Ann' };
  await renderScreen(WorkerSignupScreen, { params, others: { Login: signInScreens.Login } });
  await fireEvent.changeText(screen.getByLabelText('Password'), 'green-hill');
  await fireEvent.press(screen.getByRole('button', { name: 'Sign Up' }));
  await screen.findByText(/records of Sam that were not sent/);
  await fireEvent.press(screen.getByRole('button', { name: 'Cancel' }));
  await screen.findByRole('button', { name: 'Sign In' });
  expect(screen.getByLabelText('Email').props.value).toBe('ann@example.com');
});

test('an old invitation does not keep users from signing in', async () => {
  const params = { token: 'used', userId: '8', Email: 'ann@example.com', FullName: 'Ann' };
  await renderScreen(WorkerSignupScreen, { params, others: { Login: signInScreens.Login } });
  await fireEvent.press(screen.getByRole('button', { name: 'Back to Login' }));
  await screen.findByRole('button', { name: 'Forgot Password' });
});

test('password managers store a new password together with the email address', async () => {
  const username = () =>
    screen.getAllByDisplayValue(/./).find(({ props }) => props.autoComplete === 'username');
  await renderScreen(signInScreens.Signup);
  await fireEvent.changeText(screen.getByLabelText('Full Name'), 'Ann');
  await fireEvent.changeText(screen.getByLabelText('Email'), 'ann@example.com');
  expect(username()?.props.value).toBe('ann@example.com');
  await screen.unmount();

  const params = { token: 'T', userId: '8', Email: 'bo@example.com', FullName: 'Bo' };
  await renderScreen(WorkerSignupScreen, { params });
  expect(username()?.props).toMatchObject({ value: 'bo@example.com', readOnly: true });
});

test('a space that the phone adds to a suggested address does not keep users from signing up', async () => {
  await renderScreen(signInScreens.Signup);
  await fireEvent.changeText(screen.getByLabelText('Email'), 'ann@example.com ');
  await fireEvent.press(screen.getByRole('button', { name: 'Sign Up' }));
  await screen.findAllByText('Required');
  expect(screen.queryByText('Invalid email')).toBeNull();
});
