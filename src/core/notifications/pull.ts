import { api } from '@/services/api';
import type { NotificationRecord } from '@/services/taskApiTypes';
import { createAsyncAction } from '@/store/asyncAction';
import { parseServerTime } from '@/utils/parseDates';
import { shareNextRun } from '@/utils/promises';
import { pullChangesByPage } from '../shared/pullChangesByPage';
import { mapSkippingErrors, toCommonColumns } from '../shared/serverRecordsToRows';
import { NotificationManager } from './tableManager';

const toNotificationRow = (record: NotificationRecord) => ({
  ...toCommonColumns(record),
  taskName: record.taskName,
  taskTypeId: record.taskTypeId,
  taskStatus: record.taskStatus,
  dueDate: parseServerTime(record.dueDate).getTime(),
  isRead: Number(record.isRead),
  isView: Number(record.isView),
  isClickable: Number(record.isClickable),
  isSystemGenerated: Number(record.isSystemGenerated),
  activityTypeId: String(record.activityTypeId),
  animals: record.animals,
});

/** Pulls changed notifications and returns the number of all unread ones. */
export const pullNotifications = shareNextRun(async () => {
  let unreadCount: { totalUnread: number } | undefined;
  await pullChangesByPage({
    key: 'notification',
    perPage: 100,
    request: api.GET_NOTIFICATION,
    items(result) {
      unreadCount = result;
      return result.notifications;
    },
    store: (writer, records) =>
      NotificationManager.storePulled(writer, mapSkippingErrors(records, toNotificationRow)),
  });
  return unreadCount;
});

/** Pulls changed notifications and puts the number of unread notifications into the Redux store. */
export const getAllNotification = createAsyncAction('GET_NOTIFICATION', pullNotifications, {
  success: (pulled) => pulled,
});
