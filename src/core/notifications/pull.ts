import { api } from '@/services/api';
import type { NotificationRecord } from '@/services/taskRecords';
import { readStamp } from '@/utils/dates';
import { identity } from '../shared/described';
import { pullPages } from '../shared/pullPages';
import { readable } from '../shared/readable';
import { inTurn } from '../shared/singleFlight';
import { NotificationManager } from './table';

const pulledNotification = (record: NotificationRecord) => ({
  ...identity(record),
  taskName: record.taskName,
  taskTypeId: record.taskTypeId,
  taskStatus: record.taskStatus,
  dueDate: readStamp(record.dueDate).getTime(),
  isRead: Number(record.isRead),
  isView: Number(record.isView),
  isClickable: Number(record.isClickable),
  isSystemGenerated: Number(record.isSystemGenerated),
  activityTypeId: String(record.activityTypeId),
  animals: record.animals,
});

/** Tells how many of all notifications are unread. */
export const pullNotifications = inTurn(async () => {
  let answer: { totalUnread: number } | undefined;
  await pullPages({
    key: 'notification',
    perPage: 100,
    request: api.GET_NOTIFICATION,
    items(result) {
      answer = result;
      return result.notifications;
    },
    store: (writer, records) =>
      NotificationManager.storePulled(writer, readable(records, pulledNotification)),
  });
  return answer;
});
