import { createSliceReducer } from '../createSliceReducer';

interface NotificationState {
  totalUnreadCount: number;
}

const initial: NotificationState = { totalUnreadCount: 0 };

export const notificationReducer = createSliceReducer(initial, {
  // Without a connection, the app can't load notifications. The number of unread notifications then
  // stays unchanged.
  GET_NOTIFICATION_SUCCESS: (_, payload) =>
    payload ? { totalUnreadCount: payload.totalUnread || 0 } : {},
  READ_NOTIFICATION_COUNT_SUCCESS: () => ({ totalUnreadCount: 0 }),
  LOGOUT_SUCCESS: () => initial,
});
