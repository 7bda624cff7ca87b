import { Store } from '../store/store';
import { createRanch } from './createRanch';
import {
  COMPLETED_TASK_STATUS_ID,
  findDueReminders,
  HALF_HOUR_DURATION_ID,
  PENDING_TASK_STATUS_ID,
  REMINDER_TASK_TYPE_ID,
} from './tasksAndReminders';

const HOUR = 60 * 60 * 1000;
const start = Date.parse('2026-06-01T15:00:00Z');

test('users are reminded of a task unless it was completed before the reminder', () => {
  const store = new Store();
  store.simulatedNow = start;
  const ranch = createRanch(store, 'Hill Farm');
  const [early, late] = ['done early', 'done late', 'open'].map((name) =>
    ranch.add('task', {
      name,
      notes: '',
      taskTypeId: REMINDER_TASK_TYPE_ID,
      taskStatusId: PENDING_TASK_STATUS_ID,
      eventDurationId: HALF_HOUR_DURATION_ID,
      remindMeDate: '2026-06-01T17:00:00',
      dueDate: '2026-06-01T18:00:00',
      isSystemGenerated: false,
      morphs: [],
    }),
  );
  const completeAfter = (hours: number, id = 0) => {
    store.simulatedNow = start + hours * HOUR;
    ranch.update('task', id, { taskStatusId: COMPLETED_TASK_STATUS_ID });
  };
  completeAfter(1, early?.id);
  completeAfter(3, late?.id);
  const names = findDueReminders(ranch, 1, start + 4 * HOUR).map(({ task }) => task.name);
  expect(names.sort()).toEqual(['done late', 'open']);
});
