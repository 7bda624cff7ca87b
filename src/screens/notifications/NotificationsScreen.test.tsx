import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { eq, inArray } from 'drizzle-orm';
import { Text } from '@/components/Text';
import { statusIds } from '@/constants/animals';
import { AnimalManager } from '@/core/animals/tableManager';
import { completeNotification } from '@/core/notifications/listAndMarkNotifications';
import { NotificationManager } from '@/core/notifications/tableManager';
import {
  completeActivityAlert,
  ignoreActivityAlert,
} from '@/core/tasks/completeOrIgnoreTasksOfAnimals';
import { TaskManager } from '@/core/tasks/tableManagers';
import { replaceTaskLinks } from '@/core/tasks/taskLinks';
import { database } from '@/database/database';
import { weaningActivity } from '@/database/tables/activityTables';
import { animal } from '@/database/tables/animalsAndRanch';
import { notification } from '@/database/tables/notifications';
import { calendars } from '@/database/tables/tasks';
import { routes } from '@/screens/routes';
import { store } from '@/store/store';
import { renderScreen } from '../../../tests/helpers/renderScreen';
import { useParams } from '../navigation';
import { NotificationsScreen } from './NotificationsScreen';

const now = Date.now();
const DAY = 24 * 60 * 60 * 1000;

beforeEach(async () => {
  await database.open();
  await database.clear();
  await database.write(async (writer) => {
    await TaskManager.insert(writer, [{ sv_id: 1, name: 'Fix fence', taskStatusId: 1 }]);
    await NotificationManager.insert(writer, [
      { sv_id: 1, taskName: 'Fix fence', taskTypeId: 23, taskStatus: 1, created_at: now - DAY },
      {
        sv_id: 2,
        taskName: 'WeaningAgeReminder',
        isSystemGenerated: 1,
        isClickable: 1,
        activityTypeId: '9',
        taskStatus: 1,
        animals: [{ id: 7, visualId: 'LONG-NAME-7', colorId: 0, colorCode: '' }],
        created_at: now,
      },
    ]);
  });
});

test('a notification of a completed task only says that the task is completed', async () => {
  await completeNotification(1, []);
  expect((await TaskManager.byServerId(1))?.taskStatusId).toBe(3);
  await renderScreen(NotificationsScreen);

  expect(await screen.findByText('LONG-NAM...')).toBeTruthy();
  const lateCount = { type: 'GET_NOTIFICATION_SUCCESS', payload: { totalUnread: 13 } };
  await act(async () => void store.dispatch(lateCount as never));
  expect(store.getState().notification.totalUnreadCount).toBe(0);
  const parts = screen.getAllByText(/^(Today|Earlier)$/);
  expect(parts.map(({ props }) => props.children)).toEqual(['Today', 'Earlier']);
  await fireEvent.press(screen.getByText('Reminder for "Fix fence"'));
  expect(await screen.findByText('Task already completed')).toBeTruthy();
  await waitFor(async () =>
    expect(await NotificationManager.byServerId(1)).toMatchObject({ isRead: 1, updated: 1 }),
  );
});

test('notifications that stay open for days are no longer from today', async () => {
  jest.useFakeTimers({ now, advanceTimers: true });
  await renderScreen(NotificationsScreen);
  expect(await screen.findByText('less than a minute ago')).toBeTruthy();
  jest.setSystemTime(now + 2 * DAY);
  await act(async () => jest.advanceTimersByTime(60_000));
  expect(screen.getByText('2 days ago')).toBeTruthy();
  expect(screen.queryByText('Today')).toBeNull();
  jest.useRealTimers();
});

const WEANING = 9;
const Weaning = () => <Text>{`For ${useParams('WeaningActivity').animalIds}`}</Text>;

test('a notification leaves out animals whose activity was done or ignored', async () => {
  await database.write(async (writer) => {
    const calf = { animalTypeId: 3, animalStatusId: 1 };
    await AnimalManager.insert(
      writer,
      [7, 8, 9].map((sv_id) => ({ ...calf, sv_id })),
    );
    const automatic = { sv_id: 2, taskTypeDesc: `${WEANING}`, isSystemGenerated: 1 };
    const [task] = await TaskManager.insert(writer, [automatic]);
    const links = [7, 8, 9].map((entityId) => ({ entityName: 'Cattle', entityId }));
    if (task) await replaceTaskLinks(writer, [{ task, links }]);
    const animals = [7, 8, 9].map((id) => ({ id, visualId: '', colorId: 0, colorCode: '' }));
    await NotificationManager.updateWhere(writer, eq(notification.sv_id, 2), { animals });
  });
  const types = [{ id: 'a9', sv_id: WEANING, activityKey: 'WeaningActivity' }];
  const open = async (text: string | RegExp = '+ 3') => {
    await renderScreen(NotificationsScreen, {
      actions: [{ type: 'ACTIVITIES_TYPE', payload: { data: types } } as never],
      others: { [routes.WeaningActivity]: Weaning },
    });
    await fireEvent.press(await screen.findByText(text));
  };
  await completeActivityAlert({ animalId: 8, activityId: WEANING });
  await open();
  await screen.findByText('For 7,9');
  await screen.unmount();

  await ignoreActivityAlert({ animalId: 9, activityId: WEANING });
  await open();
  await screen.findByText('For 7');
  await screen.unmount();

  // This weaning was recorded without a connection.
  const unsent = { animalId: 7, activityCreatedOn: now };
  await database.write((writer) => writer.insert(weaningActivity).values(unsent));
  await open();
  await screen.findByText('Task already completed');
  await screen.unmount();
  await database.write((writer) => writer.delete(weaningActivity));

  for (const animalId of [7, 9]) await completeActivityAlert({ animalId, activityId: WEANING });
  await open();
  await screen.findByText('Task already completed');
  await screen.unmount();

  // A reminder that a user has created applies to all its animals, even if automatic reminders for
  // some of them were already completed.
  await database.write(async (writer) => {
    const byUser = { isSystemGenerated: 0 };
    await NotificationManager.updateWhere(writer, eq(notification.sv_id, 2), byUser);
    await TaskManager.updateWhere(writer, eq(calendars.sv_id, 2), byUser);
  });
  const reminderText = /^Reminder for "Wean/;
  await open(reminderText);
  await screen.findByText('For 7,8,9');
  await screen.unmount();

  const setStatus = (animalStatusId: number, ...animals: number[]) =>
    database.write((writer) =>
      AnimalManager.updateWhere(writer, inArray(animal.sv_id, animals), { animalStatusId }),
    );
  await setStatus(statusIds.Dead, 8);
  await open(reminderText);
  await screen.findByText('For 7,9');
  await screen.unmount();
  await setStatus(statusIds.Sold, 7, 9);
  await open(reminderText);
  await screen.findByText('These animals are no longer on the ranch.');
});

const Pastures = () => <Text>{`For ${useParams('PastureManagement').notificationId}`}</Text>;

test('a notification of a pasture maintenance asks for its pastures, not for animals', async () => {
  await database.write((writer) =>
    NotificationManager.updateWhere(writer, eq(notification.sv_id, 2), {
      activityTypeId: '19',
      isSystemGenerated: 0,
      animals: [],
    }),
  );
  const types = [{ id: 'a19', sv_id: 19, activityKey: 'PastureMaintenance' }];
  await renderScreen(NotificationsScreen, {
    actions: [{ type: 'ACTIVITIES_TYPE', payload: { data: types } } as never],
    others: { [routes.PastureManagement]: Pastures },
  });
  await fireEvent.press(await screen.findByText(/^Reminder for "Wean/));
  await screen.findByText('For 2');
});
