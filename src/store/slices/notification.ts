import { append } from '../lists';
import type { Notification } from '../rows';
import { createSlice, load } from '../slice';

interface NotificationState {
  loading: boolean;
  /** The pages that were loaded, newest first. */
  data: Notification[];
  totalUnreadCount: number;
}

const initial: NotificationState = { loading: false, data: [], totalUnreadCount: 0 };

export const notificationReducer = createSlice(
  initial,
  load('GET_NOTIFICATION_LIST', 'loading', ({ data }, page) => ({ data: append(data, page) })),
  {
    // A pull that could not ask brings nothing, and the count stays.
    GET_NOTIFICATION_SUCCESS: (_, payload) =>
      payload ? { totalUnreadCount: payload.totalUnread || 0 } : {},
    READ_NOTIFICATION_COUNT_SUCCESS: () => ({ totalUnreadCount: 0 }),
    RESET_NOTIFICATION_LIST_SUCCESS: () => ({ data: [] }),
    LOGOUT_SUCCESS: () => initial,
  },
);
