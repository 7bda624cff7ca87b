import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setLoginData } from '@/core/session/startAndEndSession';
import { database } from '@/database/database';
import type { User } from '@/database/tables/jsonColumnContents';
import { users } from '@/database/tables/userAndRanchPreferences';
import { type State, store } from '@/store/store';
import { hardware } from '../../tests/helpers/simulatedPhoneHardware';
import { Root } from './Root';
import { start } from './startApp';

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
jest.mock('./startApp', () => ({ start: jest.fn(jest.requireActual('./startApp').start) }));
jest.mock('./App', () => {
  const { Text } = jest.requireActual('react-native');
  const { useAppSelector } = jest.requireActual('@/store/store');
  const name = ({ user }: State) => (user.token ? user.userInfo?.fullName : 'nobody');
  return {
    App: () => <Text>{`Signed in: ${useAppSelector(name)}`}</Text>,
    preloadFirstScreen: async () => {},
  };
});

const tryAgain = async () =>
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
});

test('the user is still signed in after storage could not be read at first', async () => {
  await database.open();
  const user = { id: 7, fullName: 'Ann Lee' } as User;
  await store.dispatch(setLoginData({ token: 'a', refreshToken: 'b', user }));
  // Simulates a restart of the app by clearing the Redux store, because after a real restart the
  // app has only the data that is stored on the device.
  store.dispatch({ type: 'LOGOUT_SUCCESS' });

  hardware.failNextRead('databases');
  hardware.failNextRead('files');
  await render(<Root />);
  for (const storage of ['secrets', 'databases'] as const) {
    await screen.findByText("Your ranch's records can't be opened");
    // Waits until the previous start of the app in this test has ended. Otherwise the error that
    // the test simulates for the next start would occur in the previous one.
    await jest
      .mocked(start)
      .mock.results.at(-1)
      ?.value.opened.catch(() => {});
    hardware.failNextRead(storage);
    await tryAgain();
  }
  await tryAgain();
  expect(await screen.findByText('Signed in: Ann Lee')).toBeTruthy();
});

test('if tokens can’t be read twice, the user can sign in again and keeps the records', async () => {
  const user = { id: 7, fullName: 'Ann Lee' } as User;
  await store.dispatch(setLoginData({ token: 'a', refreshToken: 'b', user }));
  store.dispatch({ type: 'LOGOUT_SUCCESS' });
  hardware.failNextRead('secrets');
  await render(<Root />);
  await screen.findByRole('button', { name: 'Try again' });
  hardware.failNextRead('secrets');
  await tryAgain();
  await screen.findByText('Please sign in again');
  await fireEvent.press(screen.getByRole('button', { name: 'Sign In' }));
  expect(await screen.findByText('Signed in: nobody')).toBeTruthy();
  expect(hardware.current.secrets.size).toBe(0);
  expect(await database.read.select().from(users)).toMatchObject([{ user }]);
});

test('the end of an earlier attempt does not affect the current attempt', async () => {
  let resolveReady = () => {};
  const ready = new Promise<void>((resolve) => {
    resolveReady = resolve;
  });
  const never = new Promise<never>(() => {});
  jest
    .mocked(start)
    .mockReturnValueOnce({ ready, opened: Promise.reject(new Error('In use')) })
    .mockReturnValueOnce({ ready: never, opened: never });
  await render(<Root />);
  await tryAgain();
  await act(async () => resolveReady());
  expect(screen.queryByText(/Signed in/)).toBeNull();
});
