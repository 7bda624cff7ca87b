import { z } from 'zod';
import { getEndpoint, postEndpoint } from '../http/endpoint';
import { frontendBatchId, id, paging, sortFields, watermark } from '../http/valueSchemas';
import { dueReminders, isSeen, toNotificationRecord } from '../ranch/tasks';
import type { Ranch } from '../store/ranch';

const markSeen = (ranch: Ranch, id: number, userId: number, isRead: boolean) => {
  const { seenBy = [], readBy = [] } = ranch.get('notification', id) ?? {};
  const state = {
    seenBy: [...new Set([...seenBy, userId])],
    readBy: isRead ? [...new Set([...readBy, userId])] : readBy,
  };
  if (seenBy.length > 0) ranch.change('notification', id, state);
  else ranch.add('notification', state, id);
};

const one = z.strictObject({ id, frontendBatchId });
const all = z.strictObject({});

export const notificationEndpoints = [
  getEndpoint(
    '/notification/listing',
    {
      query: z.strictObject({
        ...sortFields('ModifiedOn'),
        IncludeUserGenerated: z.literal('true'),
        ...paging,
        ModifiedOn: watermark,
      }),
    },
    ({ ranch, user, store, query }) => {
      const { ModifiedOn: since, PerPage: size, PageNo: number } = query;
      const due = dueReminders(ranch, user.id, store.now());
      const page = due.filter(({ changed }) => changed > since).slice((number - 1) * size);
      return {
        notifications: page.slice(0, size).map((one) => toNotificationRecord(ranch, user.id, one)),
        totalUnread: due.filter((one) => !isSeen(one, user.id)).length,
      };
    },
  ),
  postEndpoint(
    '/notification/updateStatus',
    { body: (sent) => (Object.keys(sent ?? {}).length > 0 ? one : all) },
    ({ ranch, user, store, body }) => {
      if ('id' in body) {
        markSeen(ranch, ranch.existing('task', body.id).id, user.id, true);
        return { frontendBatchId: body.frontendBatchId };
      }
      for (const one of dueReminders(ranch, user.id, store.now())) {
        if (!isSeen(one, user.id)) markSeen(ranch, one.task.id, user.id, false);
      }
      return null;
    },
  ),
];
