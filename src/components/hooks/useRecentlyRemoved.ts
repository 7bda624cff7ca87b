import { useEffect, useState } from 'react';

/** Longer than between the taps of a quick finger. */
const QUICK_MS = 500;

/**
 * Whether something has left a row a moment ago. What has slid into its place takes no tap yet: a
 * second one was meant for what is gone.
 */
export function useRecentlyRemoved(keys: readonly string[]) {
  const [before, setBefore] = useState(keys);
  const [left, setLeft] = useState(false);
  if (keys.join() !== before.join()) {
    setBefore(keys);
    if (before.some((key) => !keys.includes(key))) setLeft(true);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next one that leaves begins it anew.
  useEffect(() => {
    if (!left) return;
    const timer = setTimeout(() => setLeft(false), QUICK_MS);
    return () => clearTimeout(timer);
  }, [left, before]);
  return left;
}
