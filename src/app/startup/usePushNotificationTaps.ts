import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { pushNotifications } from '@/platform/pushNotifications';
import { type State, useAppDispatch } from '@/store/store';
import { openPushNotification } from './openPushNotification';

/** Opens what pushes are about, for whoever is signed in. True while one is being opened. */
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
