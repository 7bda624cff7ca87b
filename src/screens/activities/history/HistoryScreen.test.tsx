import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { promoteToBull } from '@/core/activities/kinds/promotionToBullOrCow';
import { weightMeasurement } from '@/core/activities/kinds/weighings';
import { AnimalManager } from '@/core/animals/tableManager';
import { database } from '@/database/database';
import { store } from '@/store/store';
import { renderScreen } from '../../../../tests/helpers/renderScreen';
import { HistoryScreen } from './HistoryScreen';

beforeEach(async () => {
  await database.open();
  await database.clear();
});

const add = async (
  kind: typeof weightMeasurement | typeof promoteToBull,
  day: Date,
  weights: number[],
) => {
  const animals = await database.write((writer) =>
    AnimalManager.insert(
      writer,
      weights.map((weight) => ({ visualId: `A-${weight}` })),
    ),
  );
  await kind.add({
    userId: 5,
    activityType: 'Weight Measurement',
    activityDate: day.getTime(),
    activityCreatedOn: day.getTime(),
    movementDate: day,
    notes: 'Calm',
    animals: animals.map(({ id }, at) => ({
      id: 0,
      animalLocalId: id,
      weight: String(weights[at]),
    })),
  } as never);
};

const weigh = (day: Date, weights: number[]) => add(weightMeasurement, day, weights);

const month = (name: RegExp) => screen.findByRole('button', { name });

test('one month is expanded at a time, and an activity opens with its animals', async () => {
  await weigh(new Date(2024, 2, 3), [300, 400]);
  await weigh(new Date(2024, 1, 28), [200]);
  await weigh(new Date(2024, 2, 15), [500]);
  await renderScreen(HistoryScreen);

  await fireEvent.press(await month(/February 2024/));
  expect(await screen.findByText(/Weight: 200/)).toBeTruthy();
  await fireEvent.press(await month(/March 2024.*2 Activities/));
  const [newest, older] = await screen.findAllByText(/eight: \d+/);
  expect(newest).toHaveTextContent(/Weight: 500/);
  expect(older).toHaveTextContent(/Avg. Weight: 350/);
  await waitFor(() => expect(screen.queryByText(/Weight: 200/)).toBeNull());

  await fireEvent.press(older as never);
  expect(await screen.findByText('A-300')).toBeTruthy();
  expect(screen.getByText('A-400')).toBeTruthy();
  expect(screen.getByText('Calm')).toBeTruthy();
});

test('the name of a promotion tells one animal from several', async () => {
  await add(promoteToBull, new Date(2024, 2, 3), [300, 400]);
  await add(promoteToBull, new Date(2024, 2, 4), [500]);
  await renderScreen(HistoryScreen);
  await fireEvent.press(await month(/March 2024/));
  expect(await screen.findByText('Promote To Bull(s)')).toBeTruthy();
  expect(screen.getByText('Promote To Bull')).toBeTruthy();
});

test('activities appear while the first sync is still running', async () => {
  jest.useFakeTimers({ advanceTimers: true });
  store.dispatch({ type: 'SYNC_LOADER_SUCCESS', payload: true });
  await renderScreen(HistoryScreen);
  await screen.findByLabelText('Loading...');
  await weigh(new Date(2024, 2, 3), [300]);
  await act(async () => jest.advanceTimersByTime(60_000));
  expect(await month(/March 2024/)).toBeTruthy();
  await act(() => store.dispatch({ type: 'SYNC_LOADER_SUCCESS', payload: false }));
  jest.useRealTimers();
});

test('a ranch without activities shows a message', async () => {
  await renderScreen(HistoryScreen);
  expect(await screen.findByText('No activities performed so far!')).toBeTruthy();
});
