import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';
import { AnimalManager } from '@/core/animals/tableManager';
import { TaskLinkManager, TaskManager } from '@/core/tasks/tableManagers';
import { database } from '@/database/database';
import { dashboardMilkProductionWidget } from '@/database/tables/reportsAndMilkChart';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { DashboardScreen } from './DashboardScreen';
import { isSyncDue } from './useAutomaticSync';

beforeEach(async () => {
  await database.open();
  await database.clear();
});

const user = (animalCount: number) =>
  ({
    type: 'LOGIN_SUCCESS',
    payload: { user: { id: 1, animalCount }, ranch: { name: 'hill farm' } },
  }) as never;
const newcomer = { type: 'USER_FIRST_LOGIN_REQUEST', payload: { data: true } } as const;

test.each([
  ['', true],
  ['soon', false],
  ['2026-03-10T11:54:01Z', false],
  ['2026-03-10T11:54:00Z', true],
])('a sync is due at noon if the last one was at "%s": %s', (last, due) => {
  expect(isSyncDue(last, new Date('2026-03-10T12:00:00Z'))).toBe(due);
});

test('a new ranch shows the setup steps, a ranch with an animal the dashboard', async () => {
  await renderScreen(DashboardScreen, { actions: [user(0), newcomer] });
  expect(screen.getByText('No location yet')).toBeTruthy();
  const pastures = [{ id: 'p', sv_id: 1, name: 'Home' }] as never[];
  await act(
    async () => void store.dispatch({ type: 'GET_PASTURES_SUCCESS', payload: { pastures } }),
  );
  expect(screen.getByText('Location added')).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'Cattle' }));
  expect(screen.getByRole('button', { name: 'Add Animal' })).toBeTruthy();
  await screen.unmount();

  await renderScreen(DashboardScreen, { actions: [user(1), newcomer] });
  await waitFor(() => expect(screen.getByRole('button', { name: 'Add Cow' })).toBeTruthy());
  expect(screen.getByText('Hill Farm')).toBeTruthy();
  expect(screen.queryByText('Herd Breakdown')).toBeNull();

  // If the animals can't be read from the database, the dashboard must not ask the user to add the
  // ranch's first animal.
  const failure = { readOf: 'now', failed: ['herd' as const] };
  await act(async () => void store.dispatch({ type: 'DASHBOARD_READ', payload: failure }));
  expect(screen.getByText('Herd Breakdown')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Add Cow' })).toBeNull();
});

test('the herd breakdown counts each animal once', async () => {
  const type = (animalTypeId: number, animalGenderId = 0) =>
    ({ animalTypeId, animalGenderId, animalStatusId: 1 }) as const;
  const castratedBull = type(1, 3);
  const castratedCalf = type(3, 3);
  await database.write((writer) =>
    AnimalManager.insert(writer, [
      type(1),
      castratedBull,
      type(2),
      castratedCalf,
      type(4),
      type(5),
    ]),
  );
  await database.write((writer) =>
    writer.insert(dashboardMilkProductionWidget).values(
      [1, 2].map((filterOption) => ({
        sv_id: filterOption,
        filterOption,
        title: 'Mon',
        averageMilk: 10 + filterOption,
        data: [{ value: 5 }],
      })),
    ),
  );
  await renderScreen(DashboardScreen, { actions: [user(6)] });
  expect(await screen.findByText(/^12\.00/)).toBeTruthy();
  await waitFor(() => expect(screen.getByText('Herd Breakdown')).toBeTruthy());
  const counts = ['Animals', 'Bulls', 'Cows', 'Calves', 'Steer Animal', 'Heifer Animal'].map(
    (name) => {
      const card = screen.getByText(name).parent;
      return card && within(card).getByText(/^\d+$/).children.join();
    },
  );
  expect(counts).toEqual(['6', '1', '1', '1', '2', '1']);
});

test.each([
  ['open', 1, 'No Cows marked as pregnant'],
  ['pregnant', 3, 'No upcoming calving pending'],
])(
  'without a planned calving, a ranch with an %s cow shows the right reason',
  async (_, breedStatusId, reason) => {
    const cow = { animalTypeId: 2, animalStatusId: 1, breedStatusId };
    await database.write((writer) => AnimalManager.insert(writer, [cow]));
    await renderScreen(DashboardScreen, { actions: [user(1)] });
    await screen.findByText(reason);
  },
);

test('ignoring an alert removes only this alert', async () => {
  await database.write(async (writer) => {
    await AnimalManager.insert(writer, [
      { sv_id: 7, visualId: 'A-7', animalTypeId: 2, animalStatusId: 1 },
      { sv_id: 8, visualId: 'A-8', animalTypeId: 2, animalStatusId: 1 },
    ]);
    const [task] = await TaskManager.insert(writer, [{ isSystemGenerated: 1, dueDate: 1000 }]);
    await TaskLinkManager.insert(writer, [
      { calendar_id: task?.id, entityId: 7, entityName: 'Cattle', statusId: 1, taskTypeDesc: '5' },
      { calendar_id: task?.id, entityId: 8, entityName: 'Cattle', statusId: 1, taskTypeDesc: '5' },
    ]);
  });
  await renderScreen(DashboardScreen, { actions: [user(1)] });
  await waitFor(() => expect(screen.getByText('A-7')).toBeTruthy());
  const place = { nativeEvent: { pageX: 300, pageY: 400, timestamp: 1000 } };
  await fireEvent.press(screen.getByRole('button', { name: 'Ignore: A-7' }), place);
  await waitFor(() => expect(screen.queryByText('A-7')).toBeNull());
  // After the first tap on "Ignore", the next alert moves up to the place of the ignored one. A
  // fast second tap must not ignore that alert too.
  await fireEvent.press(screen.getByRole('button', { name: 'Ignore: A-8' }), place);
  await act(() => new Promise((resolve) => setTimeout(resolve, 200)));
  expect(await TaskLinkManager.all()).toMatchObject([
    { entityId: 7, statusId: 5, isUpdated: true },
    { entityId: 8, statusId: 1 },
  ]);
});

test('the dashboard mentions unsent records, and lists rejected ones with the reason', async () => {
  await database.write((writer) => AnimalManager.insert(writer, [{ visualId: 'A-7' }]));
  const records = [
    { what: 'WEANING_ACTIVITY', which: ['A-7', 'A-8'], why: '"South" has been deleted.' },
  ];
  const refused = { type: 'RECORDS_REFUSED', payload: { by: 'weaning', records } } as const;
  await renderScreen(DashboardScreen, { actions: [user(1)] });
  await screen.findByText('New records wait for the next sync.');
  store.dispatch(refused);
  await screen.findByText('1 record could not be sent.');
  await fireEvent.press(screen.getByRole('button', { name: 'View' }));
  expect(screen.getByText('A-7, A-8')).toBeTruthy();
  expect(screen.getByText('"South" has been deleted.')).toBeTruthy();

  // Simulates that the records that the server rejected were deleted from the phone. The Redux
  // store still lists these records, because no sync has run since.
  await screen.unmount();
  await database.clear();
  await renderScreen(DashboardScreen, { actions: [user(1), refused] });
  await waitFor(() => expect(screen.queryByText('1 record could not be sent.')).toBeNull());
});
