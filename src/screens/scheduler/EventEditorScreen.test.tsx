import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { eq } from 'drizzle-orm';
import { Button } from '@/components/Button';
import { Text } from '@/components/Text';
import { morphStatus } from '@/constants/tasks';
import { AnimalManager } from '@/core/animals/tableManager';
import { PastureManager } from '@/core/pastures/tableManager';
import { addTask, deleteTask, getPlannedTasksBetween } from '@/core/tasks/storedTasks';
import { TaskManager } from '@/core/tasks/tableManagers';
import { database } from '@/database/database';
import { calendars } from '@/database/tables/tasks';
import { routes } from '@/screens/routes';
import type { ActivityType, Animal } from '@/store/recordTypes';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { PastureMaintenance } from '../activities/kinds/PastureMaintenance';
import { navigation, useParams } from '../navigation';
import { PasturesScreen } from '../pastures/PasturesScreen';
import { useStartActivity } from '../useStartActivity';
import { EventEditorScreen } from './EventEditorScreen';
import { SelectEventAnimalsScreen } from './SelectEventAnimalsScreen';
import { TaskDetailsScreen } from './TaskDetailsScreen';

const getTasks = () => getPlannedTasksBetween([new Date(0), new Date(2100, 0)]);
// A confirmation appears only after the sheet before it has closed.
const press = async (name: string | RegExp) =>
  fireEvent.press(await screen.findByRole('button', { name }));
const value = (sv_id: number, name: string, description = '') => ({
  id: `v${sv_id}`,
  sv_id,
  name,
  description,
});
const reminders = [value(1700, '10 minutes before', '10'), value(1701, '1 hour before', '60')];
const lists = {
  TaskType: [value(23, 'Reminder', '0'), value(109, 'Weaning', '9')],
  TaskEventReminder: reminders,
  TaskEventDuration: [value(1601, '30 minutes', '30')],
};
const worker = (sv_id: number, fullName: string) => ({
  id: `w${sv_id}`,
  sv_id,
  fullName,
  isActive: true,
  isDeleted: false,
});
const weaning = { id: 'a9', sv_id: 9, name: 'Weaning', activityKey: 'WeaningActivity' };
const maintenance = { id: 'a19', sv_id: 19, activityKey: 'PastureMaintenance' };
const yearling = { id: 'a13', sv_id: 13, name: 'Yearling', activityKey: 'Yearling' };
const actions = [
  { type: 'LOGIN_SUCCESS', payload: { user: { id: 1, fullName: 'Sam' } } },
  { type: 'WORKER', payload: { data: [worker(1, 'Sam'), worker(2, 'Ann')] } },
  { type: 'GENERAL_COMMON_ENUM', payload: { data: lists } },
  { type: 'ACTIVITIES_TYPE', payload: { data: [weaning, yearling, maintenance] } },
] as never;

beforeAll(() => {
  jest.spyOn(console, 'log').mockImplementation();
});

test('an event counts as saved only after it was stored, and an error keeps the typed values', async () => {
  await renderScreen(EventEditorScreen, { actions });
  await press('Create');
  expect(screen.getByText('Required')).toBeOnTheScreen();

  await fireEvent.changeText(screen.getByLabelText('Title'), 'Vet visit');
  const write = jest.spyOn(database, 'write').mockRejectedValueOnce(new Error('disk is full'));
  await press('Create');
  await waitFor(() => expect(write).toHaveBeenCalled());
  expect(screen.queryByText('Event added successfully')).toBeNull();
  expect(screen.getByLabelText('Title').props.value).toBe('Vet visit');

  await press('Create');
  await screen.findByText('Event added successfully');
  expect(await getTasks()).toMatchObject([
    {
      name: 'Vet visit',
      taskTypeId: 23,
      durationId: 1601,
      children: [{ entityName: 'ApplicationUser', entityId: 1 }],
    },
  ]);
  await screen.findByText('The tabs');
});

test('reloaded lists keep the chosen values, and links without a field stay', async () => {
  await database.open();
  await addTask({
    name: 'Wean',
    description: '',
    taskTypeId: 109,
    taskTypeDesc: '9',
    dueDate: new Date(2027, 2, 4, 23, 30),
    remindMeDate: new Date(2027, 2, 4, 23, 20),
    durationId: 1601,
    links: [
      { entityName: 'ApplicationUser', entityId: 2 },
      { entityName: 'Pasture', entityId: 7 },
    ],
  });
  const event = (await getTasks()).find(({ name }) => name === 'Wean');
  await renderScreen(EventEditorScreen, { actions, params: { event } });
  expect(screen.getByText('2027-03-04 23:30:00')).toBeOnTheScreen();
  expect(await screen.findByText('Ann')).toBeOnTheScreen();

  await press(/^Reminder/);
  await fireEvent.press(screen.getByRole('radio', { name: /1 hour before/ }));
  await press('Delete Activity');
  await press('Delete');
  await screen.findByText(/You can link an activity/);
  await act(async () => {
    store.dispatch({ type: 'GENERAL_COMMON_ENUM', payload: { data: { ...lists } } } as never);
  });
  await press('Update');
  await screen.findByText('Event Updated Successfully');
  const saved = (await getTasks()).find(({ name }) => name === 'Wean');
  expect(saved).toMatchObject({
    taskTypeId: 23,
    remindMeDate: new Date(2027, 2, 4, 22, 30).toISOString(),
    children: [
      { entityName: 'ApplicationUser', entityId: 2 },
      { entityName: 'Pasture', entityId: 7 },
    ],
  });
});

test('the animals that are selected in the list belong to the event', async () => {
  await database.open();
  const calf = { animalStatusId: 1, animalTypeId: 3, isDeleted: false };
  await database.write((writer) =>
    AnimalManager.insert(writer, [
      { ...calf, sv_id: 41, visualId: 'C-41' },
      { ...calf, sv_id: 42, visualId: 'C-42' },
      { ...calf, sv_id: 0, visualId: 'C-new' },
    ]),
  );
  await renderScreen(EventEditorScreen, {
    actions,
    others: { AnimalList: SelectEventAnimalsScreen },
  });
  await fireEvent.press(screen.getByText(/You can link an activity/));
  await fireEvent.press(await screen.findByRole('radio', { name: /Weaning/ }));
  await screen.findByText('C-42');
  await fireEvent.changeText(screen.getByPlaceholderText(/^Search/), 'C-41');
  await press('Select All');
  await screen.findByText('1 Animal Selected');
  await fireEvent.changeText(screen.getByPlaceholderText(/^Search/), 'C-42');
  await press('Select All');
  await screen.findByText('2 Animals Selected');
  await press('Continue');
  await screen.findByText('Create an Event');
  await fireEvent.changeText(screen.getByLabelText('Title'), 'Wean both');
  await press('Create');
  await screen.findByText('Event added successfully');
  const task = (await getTasks()).find(({ name }) => name === 'Wean both');
  expect(task?.taskTypeId).toBe(109);
  expect(task?.children.map(({ entityId }) => entityId).sort()).toEqual([1, 41, 42]);
});

test('after a change of the activity, the user selects animals for the new one', async () => {
  await database.open();
  await database.write((writer) =>
    AnimalManager.insert(writer, [
      { sv_id: 61, visualId: 'C-61', animalStatusId: 1, animalTypeId: 3, isDeleted: false },
    ]),
  );
  const event = { taskTypeId: 109, children: [{ entityName: 'Cattle', entityId: 61 }] };
  await renderScreen(EventEditorScreen, {
    actions,
    params: { event },
    others: { AnimalList: SelectEventAnimalsScreen },
  });
  await screen.findByText('C-61');
  await press('Select Activity');
  await fireEvent.press(await screen.findByRole('radio', { name: /Yearling/ }));
  await press('OK');
  await screen.findByText('0 Animal Selected');
});

test('an animal whose activity was recorded after the event was planned can be removed from the event', async () => {
  await database.open();
  const calf = { sv_id: 71, visualId: 'C-71', animalStatusId: 1, animalTypeId: 3 };
  await database.write((writer) =>
    AnimalManager.insert(writer, [{ ...calf, weaningWeight: 140, isDeleted: false }]),
  );
  const event = { taskTypeId: 109, children: [{ entityName: 'Cattle', entityId: 71 }] };
  await renderScreen(EventEditorScreen, {
    actions,
    params: { event },
    others: { AnimalList: SelectEventAnimalsScreen },
  });
  await screen.findByText('C-71');
  await press('Select Activity');
  await fireEvent.press(await screen.findByRole('radio', { name: /Weaning/ }));
  await fireEvent.press(await screen.findByRole('checkbox', { name: 'Select C-71' }));
  await screen.findByText('0 Animal Selected');
});

const chosen = [
  { id: 'known', sv_id: 51, visualId: 'K-51', animalTypeId: 3 },
  { id: 'born', sv_id: 0, visualId: 'Newborn', animalTypeId: 3 },
] as Animal[];

function ScheduleLater() {
  const { start, sheets } = useStartActivity('Back');
  const activity = weaning as ActivityType;
  return (
    <>
      <Button label="Later" onPress={() => start({ activity, animals: chosen, schedule: true })} />
      {sheets}
    </>
  );
}
const ScheduledEvent = () => {
  const children = useParams('CreateEvent').event?.children ?? [];
  return <Text>{`For ${children.map(({ entityId }) => entityId).join()}`}</Text>;
};

test('scheduling an activity names the animals without a server id and leaves them out', async () => {
  await renderScreen(ScheduleLater, { actions, others: { [routes.CreateEvent]: ScheduledEvent } });
  await press('Later');
  await screen.findByText(/^2 out of 2 animals are ineligible/);
  await press('Continue');
  await screen.findByText('Can be scheduled after the next sync: Newborn');
  await press('Continue');
  await screen.findByText('For 51');
});

test('a task opens its activity with its animals, even if they are still loading', async () => {
  await database.open();
  const calf = { sv_id: 61, animalTypeId: 3, animalStatusId: 1 };
  await database.write((writer) => AnimalManager.insert(writer, [calf]));
  const due = { dueDate: new Date(), remindMeDate: new Date(), durationId: 1601 };
  const links = [{ entityName: 'Cattle', entityId: 61 }];
  await addTask({
    ...due,
    name: 'Soon',
    description: '',
    taskTypeId: 109,
    taskTypeDesc: '9',
    links,
  });
  await database.write((writer) =>
    TaskManager.updateWhere(writer, eq(calendars.name, 'Soon'), { sv_id: 77 }),
  );
  const event = (await getTasks()).find(({ name }) => name === 'Soon');
  jest
    .spyOn(AnimalManager, 'byServerIds')
    .mockReturnValueOnce(new Promise(() => {}))
    .mockRejectedValueOnce(new Error('Disk error'));
  await renderScreen(TaskDetailsScreen, { actions, params: { event } });
  await press('Mark as Done');
  await screen.findByText('Disk error');
  await press('Mark as Done');
  await screen.findByText('The screen WeaningActivity');
  // If the user now taps the task's notification, the app returns to this form.
  expect(navigation.getCurrentRoute()?.params).toMatchObject({ notificationId: 77 });
});

test.each([
  ['weaning', 109, '9'],
  ['pasture maintenance', 119, '19'],
])(
  'a task that was deleted while its screen was open does not start its %s',
  async (_, taskTypeId, taskTypeDesc) => {
    await database.open();
    const due = { dueDate: new Date(), remindMeDate: new Date(), durationId: 1601 };
    const name = `Cancelled ${taskTypeDesc}`;
    await addTask({ ...due, taskTypeId, taskTypeDesc, description: '', links: [], name });
    const event = (await getTasks()).find((task) => task.name === name);
    await renderScreen(TaskDetailsScreen, { actions, params: { event } });
    await deleteTask(event?.id ?? '');
    await press('Mark as Done');
    await screen.findByText(`"${name}" has been deleted.`);
  },
);

test('a planned maintenance opens with its pastures selected; recording it completes the task', async () => {
  // Hides the error that is logged because pastures can't be pulled without a server.
  jest.spyOn(console, 'warn').mockImplementation();
  await database.open();
  const pastures = await database.write((writer) =>
    PastureManager.insert(writer, [
      { sv_id: 1, name: 'Creek' },
      { sv_id: 2, name: 'Hill' },
    ]),
  );
  const now = new Date();
  const planned = {
    name: 'Fences',
    description: '',
    taskTypeId: 119,
    taskTypeDesc: '19',
    links: [{ entityName: 'Pasture', entityId: 1 }],
  };
  await addTask({ ...planned, dueDate: now, remindMeDate: now, durationId: 1601 });
  const getTask = async () => (await getTasks()).find(({ name }) => name === 'Fences');
  await renderScreen(TaskDetailsScreen, {
    actions: [
      ...actions,
      { type: 'PASTURE', payload: { data: pastures } },
      { type: 'PASTURE_MAINTENANCE_TYPE', payload: { data: [value(3, 'Fence Repair')] } },
    ] as never,
    params: { event: await getTask() },
    others: {
      [routes.PastureManagement]: PasturesScreen,
      [routes.PastureMaintenance]: PastureMaintenance,
    },
  });
  await press('Mark as Done');
  expect(await screen.findByRole('checkbox', { name: /Creek/ })).toBeChecked();
  expect(screen.getByRole('checkbox', { name: /Hill/ })).not.toBeChecked();
  await press('Continue');
  await press(/^Maintenance Type/);
  await fireEvent.press(await screen.findByRole('radio', { name: 'Fence Repair' }));
  await press('Perform Activity');
  await screen.findByText('The tabs');
  expect(await getTask()).toMatchObject({ taskStatusId: morphStatus.COMPLETED });
});
