import { eq, sql } from 'drizzle-orm';
import { morphStatus } from '@/constants/taskStatusIdsByName';
import { database } from '@/database/database';
import { notification } from '@/database/tables/notifications';
import type { Notification } from '@/store/recordTypes';
import { completeTask, getTaskByServerId } from '../tasks/storedTasks';
import { NotificationManager } from './tableManager';

const PAGE = 30;

/** Returns one page of notifications, newest first. */
export const getNotificationsPage = (page: number): Promise<Notification[]> =>
  NotificationManager.find(
    sql`ORDER BY ${notification.created_at} DESC, rowid LIMIT ${PAGE} OFFSET ${(page - 1) * PAGE}`,
  );

/**
 * Returns the server id of the open notification that asks for an activity on exactly these
 * animals. A push notification does not contain this id, but only the activity type and the server
 * ids of the animals.
 */
export async function findOpenNotificationIdByActivity(
  activityTypeId: number,
  animalServerIds: ReadonlySet<number>,
) {
  const candidates = await NotificationManager.find(
    sql`WHERE ${notification.activityTypeId} = ${String(activityTypeId)}
          AND ${notification.taskStatus} <> ${morphStatus.COMPLETED}
        ORDER BY ${notification.created_at} DESC`,
  );
  return candidates.find(
    ({ animals }) =>
      animals?.length === animalServerIds.size &&
      animals.every(({ id }) => animalServerIds.has(id)),
  )?.sv_id;
}

const updateNotification = (serverId: number, values: Partial<Notification>) =>
  database.write((writer) =>
    NotificationManager.updateWhere(writer, eq(notification.sv_id, serverId), {
      ...values,
      updated: 1,
      updated_at: Date.now(),
    }),
  );

export const markNotificationRead = (serverId: number) =>
  updateNotification(serverId, { isRead: 1 });

/** Marks a notification as completed, and the task that it belongs to. */
export async function completeNotification(serverId: number) {
  await updateNotification(serverId, { taskStatus: morphStatus.COMPLETED });
  const task = await getTaskByServerId(serverId);
  if (task) await completeTask(task.id);
}
