import { eq } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { notification } from '@/database/tables/schedule';

/** Something was done with the notification here, and the back end has not heard of it. */
export const changedHere = eq(notification.updated, 1);

export const NotificationManager = tableManager(notification, { changedHere });
