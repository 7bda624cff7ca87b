import { NavigationContext } from '@react-navigation/native';
import { useCallback, useContext, useEffect, useRef } from 'react';

/**
 * A delay that ends with its screen: `after(2000, navigation.goBack)` does nothing while somebody is
 * elsewhere, where it would close what they are doing. Who comes back finds it done at once.
 */
export function useScreenTimeout() {
  const navigation = useContext(NavigationContext);
  const waiting = useRef<{ timer?: ReturnType<typeof setTimeout>; work: () => void }>(undefined);

  useEffect(() => {
    const pause = () => clearTimeout(waiting.current?.timer);
    const finish = () => {
      const work = waiting.current?.work;
      waiting.current = undefined;
      work?.();
    };
    const stops = [
      navigation?.addListener('blur', pause),
      navigation?.addListener('focus', finish),
    ];
    return () => {
      for (const stop of stops) stop?.();
      pause();
    };
  }, [navigation]);

  return useCallback(
    (milliseconds: number, work: () => void) => {
      clearTimeout(waiting.current?.timer);
      waiting.current = { work };
      // What was awaited may have come when the user had gone already.
      if (navigation?.isFocused() === false) return;
      waiting.current.timer = setTimeout(() => {
        waiting.current = undefined;
        work();
      }, milliseconds);
    },
    [navigation],
  );
}
