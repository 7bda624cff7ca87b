import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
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

test('shows a saved activity for four seconds', async () => {
  const performed = { type: 'GET_PERFORM_ACTIVITY_SUCCESS', payload: 'Weaning performed' } as const;
  await act(() => void store.dispatch(performed));
  await wait(3999);
  expect(screen.getByText('Weaning performed')).toBeOnTheScreen();
  await wait(1);
  expect(screen.queryByText('Weaning performed')).toBeNull();
});
