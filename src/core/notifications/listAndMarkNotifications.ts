import { eq, sql } from 'drizzle-orm';
import type { ActivityTypeId } from '@/constants/activityKinds';
import { morphStatus } from '@/constants/tasks';
import { database } from '@/database/database';
import { notification } from '@/database/tables/notifications';
import { calendars } from '@/database/tables/tasks';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import type { Animal, Notification } from '@/store/recordTypes';
import type { Dispatch } from '@/store/store';
import { completeActivityTasksOfAnimals } from '../tasks/completeOrIgnoreTasksOfAnimals';
import { completeTask, getTaskByServerId, isOpen } from '../tasks/storedTasks';
import { NotificationManager } from './tableManager';

const PAGE = 30;

/**
 * Returns one page of notifications, newest first. Leaves out events that were postponed, until
 * their new reminder is due.
 */
export const getNotificationsPage = (page: number): Promise<Notification[]> =>
  NotificationManager.find(
    sql`WHERE ${notification.sv_id} NOT IN (
          SELECT ${calendars.sv_id} FROM ${calendars}
          WHERE ${isOpen} AND ${calendars.remindMeDate} > ${Date.now()})
        ORDER BY ${notification.created_at} DESC, rowid LIMIT ${PAGE} OFFSET ${(page - 1) * PAGE}`,
  );

/**
 * Returns the notification that asks for an activity on these animals. A push notification does not
 * contain its id, but only the activity type and the server ids of the animals. `present` are those
 * of the animals that are still in the herd: the server removes the others from the notification.
 *
 * Prefers open notifications. If none of them has these animals, returns an automatic one that has
 * any of them, because the server may have changed its animals since it sent the push notification.
 * Returns a completed notification only if there is no open one.
 */
export async function findNotificationByActivity(
  activityTypeId: number,
  animalServerIds: ReadonlySet<number>,
  present: readonly Pick<Animal, 'sv_id'>[],
): Promise<Notification | undefined> {
  const candidates = await NotificationManager.find(
    sql`WHERE ${notification.activityTypeId} = ${String(activityTypeId)}
        ORDER BY ${notification.created_at} DESC`,
  );
  const open = candidates.filter(({ taskStatus }) => taskStatus !== morphStatus.COMPLETED);
  const isListed = ({ id }: { id: number }) => animalServerIds.has(id);
  const hasTheseAnimals = ({ animals }: Notification) => {
    const ids = new Set(animals?.map(({ id }) => id));
    return animals?.every(isListed) && present.every(({ sv_id }) => ids.has(sv_id));
  };
  return (
    open.find(hasTheseAnimals) ??
    open.find(({ animals, isSystemGenerated }) => isSystemGenerated && animals?.some(isListed)) ??
    candidates.find(hasTheseAnimals)
  );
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

/**
 * Marks a notification as completed, and the task that it belongs to. In an automatic task, only
 * `animals` are completed, because the server may have added others since the last sync.
 */
export async function completeNotification(serverId: number, animals: Pick<Animal, 'sv_id'>[]) {
  const task = await getTaskByServerId(serverId);
  const isLinkedToAnimals = task?.children.some(({ entityName }) => entityName === 'Cattle');
  if (task?.isSystemGenerated && isLinkedToAnimals) {
    const activityId = Number(task.taskTypeDesc) as ActivityTypeId;
    return completeActivityTasksOfAnimals(animals, activityId);
  }
  await updateNotification(serverId, { taskStatus: morphStatus.COMPLETED });
  if (task) await completeTask(task.id);
}

/**
 * Sets the number of unread notifications to 0, on this device and on the server, when the user
 * opens the list of notifications.
 */
export const readNotificationCount = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'READ_NOTIFICATION_COUNT_SUCCESS' });
  await api.UPDATE_NOTIFICATION_STATUS({}).then(requireSuccess).catch(console.warn);
};
