import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { useOnline } from '@/store/ranchDataHooks';

/** Time in milliseconds in which Android connects the app again after the user has returned to it. */
const RECONNECT_MS = 2000;

/**
 * Returns whether to tell the user that the device has no connection. Android disconnects an app some
 * seconds after the user has left it, for example to watch a video, and connects it again when the user
 * returns. So a connection that is lost in the background counts only if it is still missing then.
 */
export function useIsOffline(): boolean {
  const connected = useOnline();
  const [isOffline, setIsOffline] = useState(!connected);
  useEffect(() => {
    if (connected || AppState.currentState !== 'background') return setIsOffline(!connected);
    let timer: ReturnType<typeof setTimeout>;
    const subscription = AppState.addEventListener('change', (state) => {
      clearTimeout(timer);
      if (state === 'active') timer = setTimeout(() => setIsOffline(true), RECONNECT_MS);
    });
    return () => {
      clearTimeout(timer);
      subscription.remove();
    };
  }, [connected]);
  return isOffline;
}
