import { type GeolocationPosition, LocationManager } from '@maplibre/maplibre-react-native';
import { Platform } from 'react-native';
import type { Location } from './location';
import { requestLocationPermission } from './locationPermission';
import type { Position } from './maps';

const TIMEOUT_MS = 60_000;

/**
 * Maximum age in milliseconds of a position. The app does not use older positions of the device.
 */
const MAX_AGE_MS = 5 * 60_000;

/**
 * Returns the time at which the phone has measured a position, in milliseconds. iPhones report
 * seconds, Android phones milliseconds.
 */
const getTimeMs = ({ timestamp }: GeolocationPosition) =>
  Platform.OS === 'ios' ? timestamp * 1000 : timestamp;

/**
 * Resolves with the position of the phone. Ignores the last known position, which the phone reports
 * first, if it is too old. An iPhone also reports when its compass has turned, and then there may be
 * no position yet.
 */
const waitForPosition = () =>
  new Promise<Position>((resolve, reject) => {
    const onPosition = (position?: GeolocationPosition) => {
      if (!position || getTimeMs(position) < Date.now() - MAX_AGE_MS) return;
      stop();
      resolve([position.coords.longitude, position.coords.latitude]);
    };
    const timer = setTimeout(() => {
      stop();
      reject(new Error('No position was found in time.'));
    }, TIMEOUT_MS);
    const stop = () => {
      clearTimeout(timer);
      LocationManager.removeListener(onPosition);
    };
    LocationManager.addListener(onPosition);
  });

export const location: Location = {
  find: async () => ((await requestLocationPermission()) ? waitForPosition() : undefined),
};
