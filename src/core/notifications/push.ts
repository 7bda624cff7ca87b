import { eq } from 'drizzle-orm';
import { and } from '@/database/sqlConditions';
import { notification } from '@/database/tables/notifications';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createPush } from '../shared/createPush';
import { changedNotificationCondition, NotificationManager } from './tableManager';

const unsent = () => NotificationManager.where(changedNotificationCondition);

export const notificationPush = {
  push: createPush({
    name: 'notifications',
    describe: ({ taskName }) => ({ what: 'NOTIFICATION', which: [taskName] }),
    pending: unsent,
    async send({ id, sv_id, updated_at }) {
      requireSuccess(await api.UPDATE_NOTIFICATION_STATUS({ id: sv_id, frontendBatchId: id }));
      const asSent = and(eq(notification.id, id), eq(notification.updated_at, updated_at));
      return (writer) => NotificationManager.updateWhere(writer, asSent, { updated: 0 });
    },
  }),
  unsent,
};
