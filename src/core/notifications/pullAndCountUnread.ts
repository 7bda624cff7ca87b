import { createAsyncAction } from '@/store/asyncAction';
import { pullNotifications } from './pull';

/** Pulls changed notifications and puts the number of unread notifications into the Redux store. */
export const getAllNotification = createAsyncAction('GET_NOTIFICATION', pullNotifications, {
  success: (pulled) => pulled,
});
