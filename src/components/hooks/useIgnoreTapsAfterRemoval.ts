import { useEffect, useState } from 'react';
import { IGNORE_TAPS_MS } from '../DoubleTapGuard';

/**
 * Returns true for half a second after an item was removed from a list. The list ignores taps
 * during this time, because a quick second tap would hit the item that has moved into the free
 * place.
 */
export function useIgnoreTapsAfterRemoval(keys: readonly string[]) {
  const [previousKeys, setPreviousKeys] = useState(keys);
  const [removed, setRemoved] = useState(false);
  if (keys.join() !== previousKeys.join()) {
    setPreviousKeys(keys);
    if (previousKeys.some((key) => !keys.includes(key))) setRemoved(true);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: another removal restarts the timer.
  useEffect(() => {
    if (!removed) return;
    const timer = setTimeout(() => setRemoved(false), IGNORE_TAPS_MS);
    return () => clearTimeout(timer);
  }, [removed, previousKeys]);
  return removed;
}
