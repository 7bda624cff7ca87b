import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { finishNotification } from '@/core/notifications/actions';
import { NotificationManager } from '@/core/notifications/table';
import { TaskManager } from '@/core/tasks/table';
import { database } from '@/database/database';
import { renderScreen } from '../../../tests/renderScreen';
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

test('what is done asks for nothing any more, whichever way it was done', async () => {
  await finishNotification(1);
  expect((await TaskManager.byServerId(1))?.taskStatusId).toBe(3);
  await renderScreen(NotificationsScreen);

  expect(await screen.findByText('LONG-NAM...')).toBeTruthy();
  const parts = screen.getAllByText(/^(Today|Earlier)$/);
  expect(parts.map(({ props }) => props.children)).toEqual(['Today', 'Earlier']);
  await fireEvent.press(screen.getByText('Reminder for "Fix fence"'));
  expect(await screen.findByText('Task already completed')).toBeTruthy();
  await waitFor(async () =>
    expect(await NotificationManager.byServerId(1)).toMatchObject({ isRead: 1, updated: 1 }),
  );
});
