import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import type { Dispatch } from '@/store/store';

/**
 * Sets the number of unread notifications to 0, on this device and on the server, when the user
 * opens the list of notifications.
 */
export const readNotificationCount = () => async (dispatch: Dispatch) => {
  dispatch({ type: 'READ_NOTIFICATION_COUNT_SUCCESS' });
  await api.UPDATE_NOTIFICATION_STATUS({}).then(requireSuccess).catch(console.warn);
};
