import { eq } from 'drizzle-orm';
import { and } from '@/database/conditions';
import { notification } from '@/database/tables/schedule';
import { api } from '@/services/api';
import { accepted } from '@/services/http/envelope';
import { pushPending } from '../shared/pushPending';
import { changedHere, NotificationManager } from './table';

const unsent = () => NotificationManager.where(changedHere);

export const notificationPush = {
  push: pushPending({
    name: 'notifications',
    called: ({ taskName }) => ({ what: 'NOTIFICATION', which: [taskName] }),
    waiting: unsent,
    async send({ id, sv_id, updated_at }) {
      accepted(await api.UPDATE_NOTIFICATION_STATUS({ id: sv_id, frontendBatchId: id }));
      const asSent = and(eq(notification.id, id), eq(notification.updated_at, updated_at));
      return (writer) => NotificationManager.patch(writer, asSent, { updated: 0 });
    },
  }),
  unsent,
};
