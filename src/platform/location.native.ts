import { type GeolocationPosition, LocationManager } from '@maplibre/maplibre-react-native';
import { Platform } from 'react-native';
import type { Location } from './location';
import { requestLocationPermission } from './locationPermission';
import type { Position } from './maps';

const PATIENCE = 60_000;

/** Nobody has gone far since. */
const FRESH = 5 * 60_000;

/** An iPhone tells seconds, Android milliseconds. */
const heardAt = ({ timestamp }: GeolocationPosition) =>
  Platform.OS === 'ios' ? timestamp * 1000 : timestamp;

/** The first new position that comes in: the last one is told again at once, however old it is. */
const reading = () =>
  new Promise<Position>((resolve, reject) => {
    const hear = (position: GeolocationPosition) => {
      if (heardAt(position) < Date.now() - FRESH) return;
      stop();
      resolve([position.coords.longitude, position.coords.latitude]);
    };
    const timer = setTimeout(() => {
      stop();
      reject(new Error('No position was found in time.'));
    }, PATIENCE);
    const stop = () => {
      clearTimeout(timer);
      LocationManager.removeListener(hear);
    };
    LocationManager.addListener(hear);
  });

export const location: Location = {
  find: async () => ((await requestLocationPermission()) ? reading() : undefined),
};
