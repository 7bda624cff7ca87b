import { eq, sql } from 'drizzle-orm';
import { morphStatus } from '@/constants/ids';
import { database } from '@/database/database';
import { notification } from '@/database/tables/schedule';
import { api } from '@/services/api';
import { accepted } from '@/services/http/envelope';
import { asyncAction } from '@/store/asyncAction';
import type { Notification } from '@/store/rows';
import type { Dispatch } from '@/store/store';
import { pullNotifications } from './pull';
import { NotificationManager } from './table';

const whole = { success: <Result>(result: Result) => result };

export const getAllNotification = asyncAction('GET_NOTIFICATION', pullNotifications, whole);

const PAGE = 30;

/** Adds a page to the list of the store, newest first. */
export const getNotificationsList = asyncAction(
  'GET_NOTIFICATION_LIST',
  (page: number): Promise<Notification[]> =>
    NotificationManager.find(
      sql`ORDER BY ${notification.created_at} DESC, rowid LIMIT ${PAGE} OFFSET ${(page - 1) * PAGE}`,
    ),
  whole,
);

const change = (number: number, values: Partial<Notification>) =>
  database.write((writer) =>
    NotificationManager.patch(writer, eq(notification.sv_id, number), {
      ...values,
      updated: 1,
      updated_at: Date.now(),
    }),
  );

/** By the back end's number, as the next one. */
export const readNotification = asyncAction('UPDATE_NOTIFICATION', (number: number) =>
  change(number, { isRead: 1 }),
);

/** The activity that it asks for has been performed. */
export const finishNotification = asyncAction('UPDATE_NOTIFICATION', (number: number) =>
  change(number, { taskStatus: morphStatus.COMPLETED }),
);

/** Opening the list counts as having seen all of it. */
export const readNotificationCount = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'READ_NOTIFICATION_COUNT_SUCCESS' });
  await api.UPDATE_NOTIFICATION_STATUS({}).then(accepted).catch(console.warn);
};
