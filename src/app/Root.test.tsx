import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setLoginData } from '@/core/session/session';
import { database } from '@/database/database';
import { users } from '@/database/tables/account';
import type { User } from '@/database/tables/jsonTypes';
import { type State, store } from '@/store/store';
import { hardware } from '../../tests/helpers/hardware';
import { Root } from './Root';
import { start } from './start';

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
jest.mock('./start', () => ({ start: jest.fn(jest.requireActual('./start').start) }));
jest.mock('./App', () => {
  const { Text } = jest.requireActual('react-native');
  const { useAppSelector } = jest.requireActual('@/store/store');
  const name = ({ user }: State) => (user.token ? user.userInfo?.fullName : 'nobody');
  return {
    App: () => <Text>{`Signed in: ${useAppSelector(name)}`}</Text>,
    fetchFirst: async () => {},
  };
});

const tryAgain = async () =>
  fireEvent.press(await screen.findByRole('button', { name: 'Try again' }));

beforeAll(() => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(console, 'log').mockImplementation();
});

test('whatever a start can’t read, its user is still signed in once it can', async () => {
  await database.open();
  const user = { id: 7, fullName: 'Ann Lee' } as User;
  await store.dispatch(setLoginData({ token: 'a', refreshToken: 'b', user }));
  // A new start knows what the phone keeps, and nothing else.
  store.dispatch({ type: 'LOGOUT_SUCCESS' });

  hardware.refuseOnce('databases');
  hardware.refuseOnce('files');
  await render(<Root />);
  for (const memory of ['secrets', 'databases'] as const) {
    await screen.findByText("Your ranch's records can't be opened");
    // What still reads would meet the refusal instead.
    await jest
      .mocked(start)
      .mock.results.at(-1)
      ?.value.opened.catch(() => {});
    hardware.refuseOnce(memory);
    await tryAgain();
  }
  await tryAgain();
  expect(await screen.findByText('Signed in: Ann Lee')).toBeTruthy();
});

test('tokens that can’t be read a second time can be given up for a new sign-in; the records stay', async () => {
  const user = { id: 7, fullName: 'Ann Lee' } as User;
  await store.dispatch(setLoginData({ token: 'a', refreshToken: 'b', user }));
  store.dispatch({ type: 'LOGOUT_SUCCESS' });
  hardware.refuseOnce('secrets');
  await render(<Root />);
  await screen.findByRole('button', { name: 'Try again' });
  hardware.refuseOnce('secrets');
  await tryAgain();
  await screen.findByText('Please sign in again');
  await fireEvent.press(screen.getByRole('button', { name: 'Sign In' }));
  expect(await screen.findByText('Signed in: nobody')).toBeTruthy();
  expect(hardware.current.secrets.size).toBe(0);
  expect(await database.read.select().from(users)).toMatchObject([{ user }]);
});

test('an attempt that was given up never says “ready” for the next one', async () => {
  let arrive = () => {};
  const ready = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  const never = new Promise<never>(() => {});
  jest
    .mocked(start)
    .mockReturnValueOnce({ ready, opened: Promise.reject(new Error('In use')) })
    .mockReturnValueOnce({ ready: never, opened: never });
  await render(<Root />);
  await tryAgain();
  await act(async () => arrive());
  expect(screen.queryByText(/Signed in/)).toBeNull();
});
