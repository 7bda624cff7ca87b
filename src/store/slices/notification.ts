import { createReducer } from '../createReducer';

interface NotificationState {
  totalUnreadCount: number;
}

const initial: NotificationState = { totalUnreadCount: 0 };

export const notificationReducer = createReducer(initial, {
  // A pull without a connection has no payload. The number of unread notifications then stays as it
  // is.
  GET_NOTIFICATION_SUCCESS: (_, payload) =>
    payload ? { totalUnreadCount: payload.totalUnread || 0 } : {},
  READ_NOTIFICATION_COUNT_SUCCESS: () => ({ totalUnreadCount: 0 }),
  LOGOUT_SUCCESS: () => initial,
});
