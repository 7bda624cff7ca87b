import { useEffect, useState } from 'react';
import { location } from '@/platform/location';
import type { Position } from '@/platform/maps';

/** Where the device is, once it has been found; it is asked only while `wanted`. */
export function useDevicePosition(wanted = true) {
  const [position, setPosition] = useState<Position>();
  useEffect(() => {
    if (!wanted) return;
    let gone = false;
    location.find().then(
      (found) => {
        if (!found) console.log('Location permission denied, using default location');
        if (!gone) setPosition(found);
      },
      (error) => console.log('No position, using default location', error),
    );
    return () => {
      gone = true;
    };
  }, [wanted]);
  return position;
}
