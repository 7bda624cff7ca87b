import { z } from 'zod';
import { defineGet, definePost } from '../http/endpoint';
import { frontendBatchId, id, pagingFields, sortFields, watermark } from '../http/valueSchemas';
import { dueReminders, isReminderSeen, toNotificationResponse } from '../ranch/tasks';
import type { RanchStore } from '../store/ranchStore';

const markSeen = (ranch: RanchStore, id: number, userId: number, isRead: boolean) => {
  const { seenBy = [], readBy = [] } = ranch.get('notification', id) ?? {};
  const state = {
    seenBy: [...new Set([...seenBy, userId])],
    readBy: isRead ? [...new Set([...readBy, userId])] : readBy,
  };
  if (seenBy.length > 0) ranch.update('notification', id, state);
  else ranch.add('notification', state, id);
};

const one = z.strictObject({ id, frontendBatchId });
const all = z.strictObject({});

export const notificationEndpoints = [
  defineGet(
    '/notification/listing',
    {
      query: z.strictObject({
        ...sortFields('ModifiedOn'),
        IncludeUserGenerated: z.literal('true'),
        ...pagingFields,
        ModifiedOn: watermark,
      }),
    },
    ({ ranch, user, store, query }) => {
      const { ModifiedOn: since, PerPage: size, PageNo: number } = query;
      const due = dueReminders(ranch, user.id, store.now());
      const page = due.filter(({ changed }) => changed > since).slice((number - 1) * size);
      return {
        notifications: page
          .slice(0, size)
          .map((one) => toNotificationResponse(ranch, user.id, one)),
        totalUnread: due.filter((one) => !isReminderSeen(one, user.id)).length,
      };
    },
  ),
  definePost(
    '/notification/updateStatus',
    { body: (sent) => (Object.keys(sent ?? {}).length > 0 ? one : all) },
    ({ ranch, user, store, body }) => {
      if ('id' in body) {
        markSeen(ranch, ranch.getOrThrow('task', body.id).id, user.id, true);
        return { frontendBatchId: body.frontendBatchId };
      }
      for (const one of dueReminders(ranch, user.id, store.now())) {
        if (!isReminderSeen(one, user.id)) markSeen(ranch, one.task.id, user.id, false);
      }
      return null;
    },
  ),
];
