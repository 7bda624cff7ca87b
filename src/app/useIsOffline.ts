import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { useOnline } from '@/store/ranchDataHooks';

/** Time in milliseconds in which Android connects the app again after the user has returned to it. */
const RECONNECT_MS = 2000;

/**
 * Returns whether to tell the user that the device has no connection. Android disconnects an app that
 * is in the background, and connects it again when the user returns. The user is therefore told about
 * a connection lost in the background only if the app is still offline after `RECONNECT_MS`.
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
