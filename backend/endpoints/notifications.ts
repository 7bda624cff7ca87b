import { z } from 'zod';
import { get, post } from '../http/endpoint';
import { frontendBatchId, id, paging, sorted, watermark } from '../http/forms';
import { notifications } from '../ranch/tasks';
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
  get(
    '/notification/listing',
    {
      query: z.strictObject({
        ...sorted('ModifiedOn'),
        IncludeUserGenerated: z.literal('true'),
        ...paging,
        ModifiedOn: watermark,
      }),
    },
    ({ ranch, user, store, query }) => {
      const { ModifiedOn: since, PerPage: size, PageNo: number } = query;
      const list = notifications(ranch, user.id, store.now());
      const changed = list.filter(({ modifiedOn }) => Date.parse(modifiedOn) > since);
      return {
        notifications: changed.slice((number - 1) * size, number * size),
        totalUnread: list.filter(({ isView }) => !isView).length,
      };
    },
  ),
  post(
    '/notification/updateStatus',
    { body: (sent) => (Object.keys(sent ?? {}).length > 0 ? one : all) },
    ({ ranch, user, store, body }) => {
      if ('id' in body) {
        markSeen(ranch, ranch.existing('task', body.id).id, user.id, true);
        return { frontendBatchId: body.frontendBatchId };
      }
      for (const { id, isView } of notifications(ranch, user.id, store.now())) {
        if (!isView) markSeen(ranch, id, user.id, false);
      }
      return null;
    },
  ),
];
