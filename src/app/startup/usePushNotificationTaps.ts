import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { pushNotifications } from '@/platform/pushNotifications';
import { type State, useAppDispatch } from '@/store/store';
import { openPushNotification } from './openPushNotification';

/**
 * Opens the screen for each push notification that a signed-in user taps. Returns true while a
 * notification is being opened.
 */
export function usePushNotificationTaps(): boolean {
  const dispatch = useAppDispatch();
  const { getState } = useStore<State>();
  const [opening, setOpening] = useState(0);
  useEffect(
    () =>
      pushNotifications.onTap(async (data) => {
        if (!getState().user.token) return;
        setOpening((count) => count + 1);
        await openPushNotification(data, dispatch).catch((error) =>
          console.log('OneSignal notification received body exception error ', error),
        );
        setOpening((count) => count - 1);
      }),
    [dispatch, getState],
  );
  return opening > 0;
}
