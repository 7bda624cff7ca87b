import { append } from '../lists';
import type { Notification } from '../rows';
import { createSlice } from '../slice';

interface NotificationState {
  /** The pages that were loaded, newest first. */
  data: Notification[];
  totalUnreadCount: number;
}

const initial: NotificationState = { data: [], totalUnreadCount: 0 };

export const notificationReducer = createSlice(initial, {
  // A pull that could not ask brings nothing, and the count stays.
  GET_NOTIFICATION_SUCCESS: (_, payload) =>
    payload ? { totalUnreadCount: payload.totalUnread || 0 } : {},
  READ_NOTIFICATION_COUNT_SUCCESS: () => ({ totalUnreadCount: 0 }),
  GET_NOTIFICATION_LIST_SUCCESS: ({ data }, page) => ({ data: append(data, page) }),
  RESET_NOTIFICATION_LIST_SUCCESS: () => ({ data: [] }),
  LOGOUT_SUCCESS: () => initial,
});
