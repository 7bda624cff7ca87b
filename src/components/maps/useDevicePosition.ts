import { useEffect, useState } from 'react';
import { location } from '@/platform/location';
import type { Position } from '@/platform/maps';

/**
 * Time after which the app shows the map without a position. Phones whose location is switched off,
 * and browsers whose question for permission is not answered, report neither a position nor an error.
 */
const MAX_LOOKING_MS = 10_000;

/**
 * Returns the position of the device, and whether it is still being located. The device is located
 * only while `enabled` is true. `position` is undefined if the user denies access or locating
 * fails.
 */
export function useDevicePosition(enabled = true) {
  const [position, setPosition] = useState<Position>();
  const [finished, setFinished] = useState(false);
  useEffect(() => {
    if (!enabled) return;
    let cancelled = false;
    const timer = setTimeout(() => setFinished(true), MAX_LOOKING_MS);
    location
      .find()
      .then(
        (found) => {
          if (!found) console.log('Location permission denied, using default location');
          if (!cancelled) setPosition(found);
        },
        (error) => console.log('No position, using default location', error),
      )
      .finally(() => !cancelled && setFinished(true));
    return () => {
      cancelled = true;
      clearTimeout(timer);
    };
  }, [enabled]);
  return { position, looking: enabled && !finished };
}
