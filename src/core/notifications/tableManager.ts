import { eq, inArray, sql } from 'drizzle-orm';
import { DEFAULT_TASK_TYPE_ID, morphStatus } from '@/constants/tasks';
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

/**
 * Copies the name, activity and animals of changed events to their notifications. The server does
 * not do this for an event that was postponed, until its new reminder is due.
 */
export const updateNotificationsOfEvents = (writer: Writer, taskLocalIds: string[]) =>
  writer.run(sql`
    UPDATE notification SET
      taskName = task.name,
      taskTypeId = task.taskTypeId,
      isClickable = task.taskTypeId <> ${DEFAULT_TASK_TYPE_ID},
      activityTypeId = task.taskTypeDesc,
      animals = (
        SELECT json_group_array(json_object(
          'id', sv_id, 'visualId', visualId, 'colorId', colorId, 'colorCode', colorCode))
        FROM animal WHERE sv_id IN (
          SELECT entityId FROM calendarEntity
          WHERE calendar_id = task.id AND entityName = 'Cattle' AND entityId <> 0))
    FROM calendars AS task
    WHERE task.id IN (SELECT value FROM json_each(${JSON.stringify(taskLocalIds)}))
      AND task.sv_id = notification.sv_id AND task.isSystemGenerated = 0`);
