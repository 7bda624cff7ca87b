import { NavigationContext } from '@react-navigation/native';
import { useCallback, useContext, useEffect, useRef } from 'react';

/**
 * Returns a `setTimeout` for navigation: `setScreenTimeout(2000, navigation.goBack)`. If the user
 * opens another screen before the time is over, the callback runs only when the user returns,
 * because it would otherwise close the wrong screen. If the screen that called `setTimeout` is
 * closed, the callback never runs.
 */
export function useSetTimeoutWhileFocused() {
  const navigation = useContext(NavigationContext);
  const pending = useRef<{ timer?: ReturnType<typeof setTimeout>; callback: () => void }>(
    undefined,
  );

  useEffect(() => {
    const stopTimer = () => clearTimeout(pending.current?.timer);
    const runPending = () => {
      const callback = pending.current?.callback;
      pending.current = undefined;
      callback?.();
    };
    const unsubscribes = [
      navigation?.addListener('blur', stopTimer),
      navigation?.addListener('focus', runPending),
    ];
    return () => {
      for (const unsubscribe of unsubscribes) unsubscribe?.();
      stopTimer();
    };
  }, [navigation]);

  return useCallback(
    (milliseconds: number, callback: () => void) => {
      clearTimeout(pending.current?.timer);
      pending.current = { callback };
      // If the user has already opened another screen, the timer doesn't start. The callback runs
      // when they return.
      if (navigation?.isFocused() === false) return;
      pending.current.timer = setTimeout(() => {
        pending.current = undefined;
        callback();
      }, milliseconds);
    },
    [navigation],
  );
}
