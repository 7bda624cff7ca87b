import { NavigationContext } from '@react-navigation/native';
import { useCallback, useContext, useEffect, useRef } from 'react';

/**
 * A delay that ends with its screen: `after(2000, navigation.goBack)` does nothing any more once
 * somebody has gone elsewhere, where it would close what they are doing.
 */
export function useAfter() {
  const navigation = useContext(NavigationContext);
  const timers = useRef(new Set<ReturnType<typeof setTimeout>>());

  useEffect(() => {
    const waiting = timers.current;
    const forget = () => {
      for (const timer of waiting) clearTimeout(timer);
      waiting.clear();
    };
    const stop = navigation?.addListener('blur', forget);
    return () => {
      stop?.();
      forget();
    };
  }, [navigation]);

  return useCallback(
    (milliseconds: number, work: () => void) => {
      // What was awaited has come too late: the user has gone already.
      if (navigation?.isFocused() === false) return;
      const timer = setTimeout(() => {
        timers.current.delete(timer);
        work();
      }, milliseconds);
      timers.current.add(timer);
    },
    [navigation],
  );
}
