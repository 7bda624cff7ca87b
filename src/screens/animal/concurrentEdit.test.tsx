import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { AnimalManager } from '@/core/animals/tableManager';
import { addTask } from '@/core/tasks/storedTasks';
import { database } from '@/database/database';
import { store } from '@/store/store';
import { sync } from '@/sync/sync';
import { createAnimalRequestBody, createNewCalfBody } from '../../../backend/apiClientForTests';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { startServerAndSignIn } from '../../../tests/helpers/signedInApp';
import { HerdScreen } from '../herd/HerdScreen';
import { AddOrEditAnimalScreen } from './AddOrEditAnimalScreen';

jest.mock('axios', () => jest.requireActual('axios/dist/node/axios.cjs'));
jest.mock('@fastify/static', () => ({}));

let ranch: Awaited<ReturnType<typeof startServerAndSignIn>>;

beforeAll(async () => {
  for (const method of ['log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  ranch = await startServerAndSignIn();
});
afterAll(() => ranch.backend.close());

const cow = (own: object) =>
  createAnimalRequestBody({ animalTypeId: 2, breedId: 1, pastureId: 1, ...own });

const stored = async (id: number) =>
  (await AnimalManager.all()).find((animal) => animal.sv_id === id);

test.each([
  ['before they were pulled', false],
  ['that were pulled while the form was open', true],
])('saving a note keeps the changes of another device %s', async (_, pulled) => {
  const { office } = ranch;
  const visualId = pulled ? 'OLD2' : 'OLD1';
  const { id } = (await office.post('/animals/add', cow({ visualId }))).result;
  await sync(store.dispatch, false);
  await renderScreen(AddOrEditAnimalScreen, {
    params: { animals: await stored(id) },
    actions: [{ type: 'NETWORK_SUCCESS', payload: { data: true } }] as never,
  });

  const otherChanges = {
    visualId: `NEW${id}`,
    pastureId: 2,
    ownersName: 'Eve',
    cattleGroupIds: [1],
  };
  const answer = await office.post('/animals/update', cow({ ...otherChanges, id }));
  expect(answer.errors).toEqual([]);
  if (pulled) await sync(store.dispatch, false);

  await fireEvent.press(screen.getByRole('button', { name: 'Tap to add more information' }));
  await fireEvent.changeText(screen.getByLabelText('Notes'), 'limps');
  await fireEvent.press(screen.getByRole('button', { name: 'Update' }));
  await screen.findByText('Animal updated successfully');

  const { result } = await office.get(`/animals/view?id=${id}`);
  expect(result).toMatchObject({
    notes: 'limps',
    visualId: otherChanges.visualId,
    pastureId: 2,
    ownersName: 'Eve',
    cattleGroups: [{ id: 1 }],
  });
  expect(await stored(id)).toMatchObject({ notes: 'limps', visualId: otherChanges.visualId });
});

test('an animal can keep the ear tag of a deleted animal, but not get the one of another', async () => {
  const { office } = ranch;
  const add = async (visualId = 'TWICE') =>
    (await office.post('/animals/add', cow({ visualId }))).result.id;
  await add('OTHER');
  const id = await add();
  await office.post('/animals/remove', await add());
  await sync(store.dispatch, false);
  await renderScreen(AddOrEditAnimalScreen, {
    params: { animals: await stored(id) },
    actions: [{ type: 'NETWORK_SUCCESS', payload: { data: true } }] as never,
  });
  await fireEvent.changeText(screen.getByLabelText('Ear Tag'), 'OTHER');
  await fireEvent.press(screen.getByRole('button', { name: 'Update' }));
  await screen.findByText('Duplicate Ear Tag');
  await fireEvent.changeText(screen.getByLabelText('Ear Tag'), 'TWICE');
  await fireEvent.changeText(screen.getByLabelText('Cattle Name'), 'Daisy');
  await fireEvent.press(screen.getByRole('button', { name: 'Update' }));
  await screen.findByText('Animal updated successfully');
  expect(await stored(id)).toMatchObject({ name: 'Daisy', visualId: 'TWICE' });
});

test('a new animal cannot get an ear tag that was added on another device since the last sync', async () => {
  const { id } = (await ranch.office.post('/animals/add', cow({ visualId: 'TAKEN' }))).result;
  await renderScreen(AddOrEditAnimalScreen, {
    actions: [{ type: 'NETWORK_SUCCESS', payload: { data: true } }] as never,
  });
  await waitFor(async () => expect(await stored(id)).toBeTruthy());
  await fireEvent.changeText(screen.getByLabelText('Ear Tag'), 'taken');
  await fireEvent.press(screen.getByRole('radio', { name: 'Bull' }));
  for (const [field, name] of Object.entries({ Breed: 'Jersey', Location: 'Creek Meadow' })) {
    await fireEvent.press(screen.getByLabelText(new RegExp(`^${field},`)));
    await fireEvent.press(await screen.findByRole('radio', { name }));
  }
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('Duplicate Ear Tag');
});

test('an open list shows an animal from another device, even if the server rejects a record of this one', async () => {
  const rejection = { statusCode: 400, success: false, errors: ['No'], result: null };
  ranch.backend.faults([{ path: '/task/add-edit', body: rejection }]);
  const now = new Date();
  const task = { name: 'Fence', description: '', taskTypeId: 23, durationId: 1601, links: [] };
  await addTask({ ...task, dueDate: now, remindMeDate: now });
  await renderScreen(HerdScreen);
  await ranch.office.post('/animals/add', cow({ visualId: 'FROM OFFICE' }));
  await sync(store.dispatch, false);
  expect(await screen.findByText('FROM OFFICE')).toBeOnTheScreen();
  ranch.backend.faults([]);
});

test('the herd list shows animals from another device when it is opened or searched, even if the server rejects a calf', async () => {
  await database.write((writer) => AnimalManager.insert(writer, [{ visualId: 'WITHOUT TYPE' }]));
  const addInOffice = (visualId: string) => ranch.office.post('/animals/add', cow({ visualId }));
  await addInOffice('NEW COW');
  await renderScreen(HerdScreen, {
    actions: [{ type: 'NETWORK_SUCCESS', payload: { data: true } }] as never,
  });
  expect(await screen.findByText('NEW COW')).toBeOnTheScreen();
  await addInOffice('NEW HEIFER');
  await fireEvent.changeText(screen.getByPlaceholderText(/^Search/), 'new h');
  expect(await screen.findByText('NEW HEIFER', {}, { timeout: 5000 })).toBeOnTheScreen();
});

test('a herd list that is opened during a sync downloads animals only after the new calf was sent', async () => {
  const before = ranch.backend.requests().length;
  ranch.backend.faults([{ path: '/animals/add', delayMs: 500 }]);
  const calf = { visualId: 'CALF', animalTypeId: 3, animalGenderId: 2, breedId: 1, pastureId: 1 };
  await database.write((writer) => AnimalManager.insert(writer, [{ ...calf, animalStatusId: 1 }]));
  const running = sync(store.dispatch, false);
  await renderScreen(HerdScreen, {
    actions: [{ type: 'NETWORK_SUCCESS', payload: { data: true } }] as never,
  });
  await running;
  ranch.backend.faults([]);
  const paths = ranch.backend.requests(before).map(({ path }) => path);
  expect(paths.indexOf('/animals')).toBeGreaterThan(paths.indexOf('/animals/add'));
});

test('pulling down the herd list does not list a new calf twice if its response is missing', async () => {
  const calf = { id: 'NEW CALF', visualId: 'NEW CALF', animalTypeId: 3, animalStatusId: 1 };
  await ranch.office.post('/animals/add', createNewCalfBody(calf.id));
  await database.write((writer) =>
    AnimalManager.insert(writer, [{ ...calf, breedId: 1, updated_at: Date.now() }]),
  );
  await ranch.office.post('/animals/add', cow({ visualId: 'NEWER COW' }));
  await renderScreen(HerdScreen, {
    actions: [{ type: 'NETWORK_SUCCESS', payload: { data: false } }] as never,
  });
  await screen.findByText('NEW CALF');
  const [control] = screen.container.queryAll(({ type }) => /RefreshControl/.test(type));
  if (control) await fireEvent(control, 'refresh');
  await screen.findByText('NEWER COW');
  expect(screen.getAllByText('NEW CALF')).toHaveLength(1);
});

test('an open screen reads its data again only once per sync', async () => {
  const read = jest.fn(async () => 'data');
  await renderScreen(() => {
    useLocalData(read, 'key', useLocalDataVersion());
    return null;
  });
  read.mockClear();
  await act(() => sync(store.dispatch, false));
  expect(read).toHaveBeenCalledTimes(1);
});
