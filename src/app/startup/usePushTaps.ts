import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { push } from '@/platform/push';
import { type State, useAppDispatch } from '@/store/store';
import { openPush } from './openPush';

/** Opens what pushes are about, for whoever is signed in. True while one is being opened. */
export function usePushTaps(): boolean {
  const dispatch = useAppDispatch();
  const { getState } = useStore<State>();
  const [opening, setOpening] = useState(0);
  useEffect(
    () =>
      push.onTap(async (data) => {
        if (!getState().user.token) return;
        setOpening((count) => count + 1);
        await openPush(data, dispatch).catch((error) =>
          console.log('OneSignal notification received body exception error ', error),
        );
        setOpening((count) => count - 1);
      }),
    [dispatch, getState],
  );
  return opening > 0;
}
