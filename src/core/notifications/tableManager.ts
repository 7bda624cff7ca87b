import { eq, inArray } from 'drizzle-orm';
import { morphStatus } from '@/constants/tasks';
import { createTableManager } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import { notification } from '@/database/tables/notifications';

/** Matches notifications that were changed on this device and whose changes were not sent yet. */
export const changedNotificationCondition = eq(notification.updated, 1);

export const NotificationManager = createTableManager(notification, {
  pendingChange: changedNotificationCondition,
});

export const deleteNotificationsOfTasks = (writer: Writer, taskServerIds: number[]) =>
  writer.delete(notification).where(inArray(notification.sv_id, taskServerIds));

/**
 * Marks the notifications of completed tasks as completed, so that the app no longer shows these
 * notifications as open.
 */
export const closeNotificationsOfFinishedTasks = (writer: Writer, taskServerIds: number[]) =>
  writer
    .update(notification)
    .set({ taskStatus: morphStatus.COMPLETED })
    .where(inArray(notification.sv_id, taskServerIds));
