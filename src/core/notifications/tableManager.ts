import { eq, inArray } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { tableManager } from '@/database/tableManager';
import { notification } from '@/database/tables/schedule';

/** Something was done with the notification here, and the back end has not heard of it. */
export const pendingChange = eq(notification.updated, 1);

export const NotificationManager = tableManager(notification, { pendingChange });

/** Nothing tells of tasks that are deleted, by the back end's numbers. */
export const deleteNotificationsOf = (writer: Writer, tasks: number[]) =>
  writer.delete(notification).where(inArray(notification.sv_id, tasks));

/** What tells of these tasks asks for nothing any more. */
export const completeNotificationsOf = (writer: Writer, tasks: number[], taskStatus: number) =>
  writer.update(notification).set({ taskStatus }).where(inArray(notification.sv_id, tasks));
