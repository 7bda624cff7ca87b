import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppState, Text } from 'react-native';
import { Provider } from 'react-redux';
import { Screen } from '@/components/Screen';
import { store } from '@/store/store';
import { AppBanners } from './AppBanners';

const LOST = "We can't reach our network right now. Please check your connection";
const RESTORED = 'Your internet connection has been restored';

const wait = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));
const connect = (data: boolean) =>
  act(() => void store.dispatch({ type: 'NETWORK_SUCCESS', payload: { data } }));

beforeEach(async () => {
  jest.useFakeTimers();
  await render(
    <Provider store={store}>
      <AppBanners>
        <Screen>
          <Text>Cattle</Text>
        </Screen>
      </AppBanners>
    </Provider>,
  );
});
afterEach(() => jest.useRealTimers());

test('shows a lost connection until the user closes the banner or the connection returns', async () => {
  await connect(true);
  expect(screen.queryByText(RESTORED)).toBeNull();
  await connect(false);
  await wait(60_000);
  expect(screen.getByText(LOST)).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  expect(screen.queryByText(LOST)).toBeNull();
  await connect(true);
  expect(screen.getByText(RESTORED)).toBeOnTheScreen();
  await connect(false);
  expect(screen.getByText(LOST)).toBeOnTheScreen();
});

test('shows a connection that was lost in the background only if it does not return with the user', async () => {
  const setAppState = (state: 'active' | 'background') =>
    act(() => {
      AppState.currentState = state;
      for (const [, report] of jest.mocked(AppState.addEventListener).mock.calls) report(state);
    });
  await connect(true);
  // Android 15 disconnects each app that the user has left.
  await setAppState('background');
  await connect(false);
  await setAppState('active');
  await wait(500);
  expect(screen.queryByText(LOST)).toBeNull();
  await connect(true);
  expect(screen.queryByText(RESTORED)).toBeNull();

  await setAppState('background');
  await connect(false);
  await setAppState('active');
  await wait(2000);
  expect(screen.getByText(LOST)).toBeOnTheScreen();
});

test('shows a saved activity for four seconds', async () => {
  const performed = { type: 'GET_PERFORM_ACTIVITY_SUCCESS', payload: 'Weaning performed' } as const;
  await act(() => void store.dispatch(performed));
  await wait(3999);
  expect(screen.getByText('Weaning performed')).toBeOnTheScreen();
  await wait(1);
  expect(screen.queryByText('Weaning performed')).toBeNull();
});
