import { eq, sql } from 'drizzle-orm';
import { morphStatus } from '@/constants/serverIds';
import { database } from '@/database/database';
import { notification } from '@/database/tables/schedule';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { asyncAction } from '@/store/asyncAction';
import type { Notification } from '@/store/rows';
import type { Dispatch } from '@/store/store';
import { completeTask, getTaskByServerId } from '../tasks/storedTasks';
import { pullNotifications } from './pull';
import { NotificationManager } from './tableManager';

/** Brings the notifications that have changed. */
export const getAllNotification = asyncAction('GET_NOTIFICATION', pullNotifications, {
  success: (pulled) => pulled,
});

const PAGE = 30;

/** Newest first. */
export const getNotificationsPage = (page: number): Promise<Notification[]> =>
  NotificationManager.find(
    sql`ORDER BY ${notification.created_at} DESC, rowid LIMIT ${PAGE} OFFSET ${(page - 1) * PAGE}`,
  );

/**
 * What asks for an activity on just these animals and is still open, by the back end's numbers: a
 * push says no more of its notification.
 */
export async function findNotificationId(activityId: number, animals: ReadonlySet<number>) {
  const alike = await NotificationManager.find(
    sql`WHERE ${notification.activityTypeId} = ${String(activityId)}
          AND ${notification.taskStatus} <> ${morphStatus.COMPLETED}
        ORDER BY ${notification.created_at} DESC`,
  );
  return alike.find(
    ({ animals: named }) =>
      named?.length === animals.size && named.every(({ id }) => animals.has(id)),
  )?.sv_id;
}

const change = (number: number, values: Partial<Notification>) =>
  database.write((writer) =>
    NotificationManager.updateWhere(writer, eq(notification.sv_id, number), {
      ...values,
      updated: 1,
      updated_at: Date.now(),
    }),
  );

/** By the back end's number, as the next one. */
export const markNotificationRead = (number: number) => change(number, { isRead: 1 });

/** What it asks for has been performed, and its task is done. */
export async function completeNotification(number: number) {
  await change(number, { taskStatus: morphStatus.COMPLETED });
  const task = await getTaskByServerId(number);
  if (task) await completeTask(task.id);
}

/** Opening the list counts as having seen all of it. */
export const readNotificationCount = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'READ_NOTIFICATION_COUNT_SUCCESS' });
  await api.UPDATE_NOTIFICATION_STATUS({}).then(requireSuccess).catch(console.warn);
};
