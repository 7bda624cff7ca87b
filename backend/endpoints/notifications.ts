import { z } from 'zod';
import { defineGetEndpoint, definePostEndpoint } from '../http/defineEndpoint';
import {
  createSortFieldSchemas,
  frontendBatchId,
  id,
  pagingFields,
  watermark,
} from '../http/valueSchemas';
import {
  findDueReminders,
  isReminderSeen,
  toNotificationResponse,
} from '../ranch/tasksAndReminders';
import type { RanchStore } from '../store/ranchStore';

/**
 * Stores that a user has seen the notification about a task. If `isRead` is true, also stores that
 * the user has read the notification.
 */
const markSeen = (ranch: RanchStore, taskId: number, userId: number, isRead: boolean) => {
  const stored = ranch.get('notification', taskId);
  const { seenBy = [], readBy = [] } = stored ?? {};
  const state = {
    seenBy: [...new Set([...seenBy, userId])],
    readBy: isRead ? [...new Set([...readBy, userId])] : readBy,
  };
  if (stored) ranch.update('notification', taskId, state);
  else ranch.add('notification', state, taskId);
};

/** Schema of the request body that marks one notification as read. */
const readOneBody = z.strictObject({ id, frontendBatchId });
/** Schema of the request body that marks all notifications as seen. */
const seeAllBody = z.strictObject({});

export const notificationEndpoints = [
  defineGetEndpoint(
    '/notification/listing',
    {
      query: z.strictObject({
        ...createSortFieldSchemas('ModifiedOn'),
        IncludeUserGenerated: z.literal('true'),
        ...pagingFields,
        ModifiedOn: watermark,
      }),
    },
    ({ ranch, user, store, query }) => {
      const { ModifiedOn: since, PerPage: size, PageNo: number } = query;
      const due = findDueReminders(ranch, user.id, store.now());
      const page = due.filter(({ changed }) => changed > since).slice((number - 1) * size);
      return {
        notifications: page
          .slice(0, size)
          .map((reminder) => toNotificationResponse(ranch, user.id, reminder)),
        totalUnread: due.filter((reminder) => !isReminderSeen(reminder, user.id)).length,
      };
    },
  ),
  definePostEndpoint(
    '/notification/updateStatus',
    { body: (data) => (Object.keys(data ?? {}).length > 0 ? readOneBody : seeAllBody) },
    ({ ranch, user, store, body }) => {
      if ('id' in body) {
        markSeen(ranch, ranch.getOrThrow('task', body.id).id, user.id, true);
        return { frontendBatchId: body.frontendBatchId };
      }
      for (const reminder of findDueReminders(ranch, user.id, store.now())) {
        if (!isReminderSeen(reminder, user.id)) markSeen(ranch, reminder.task.id, user.id, false);
      }
      return null;
    },
  ),
];
