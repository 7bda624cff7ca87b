import { useEffect, useState } from 'react';
import { location } from '@/platform/location';
import type { Position } from '@/platform/maps';

/**
 * Where the device is, and whether it is still looking for that; it is asked only while `wanted`. There
 * is no position where nobody may know it, or none was found.
 */
export function useDevicePosition(wanted = true) {
  const [position, setPosition] = useState<Position>();
  const [asked, setAsked] = useState(false);
  useEffect(() => {
    if (!wanted) return;
    let gone = false;
    location
      .find()
      .then(
        (found) => {
          if (!found) console.log('Location permission denied, using default location');
          if (!gone) setPosition(found);
        },
        (error) => console.log('No position, using default location', error),
      )
      .finally(() => !gone && setAsked(true));
    return () => {
      gone = true;
    };
  }, [wanted]);
  return { position, looking: wanted && !asked };
}
