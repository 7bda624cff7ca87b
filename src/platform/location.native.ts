import { type GeolocationPosition, LocationManager } from '@maplibre/maplibre-react-native';
import { Platform } from 'react-native';
import type { Location } from './location';
import { requestLocationPermission } from './locationPermission';

const TIMEOUT_MS = 60_000;

/** Maximum age of a position in milliseconds. Older positions are ignored. */
const MAX_AGE_MS = 5 * 60_000;

/**
 * Maximum age of an approximate position in milliseconds. If the user allows only an approximate
 * position, phones measure it only every 10 to 15 minutes.
 */
const MAX_AGE_OF_APPROXIMATE_MS = 20 * 60_000;

/** Accuracy in metres from which a position is approximate. */
const APPROXIMATE_ACCURACY = 1000;

function isRecent({ coords, timestamp }: GeolocationPosition) {
  // iPhones report the time in seconds, Android phones in milliseconds.
  const measuredAt = Platform.OS === 'ios' ? timestamp * 1000 : timestamp;
  const isApproximate = coords.accuracy >= APPROXIMATE_ACCURACY;
  return Date.now() - measuredAt <= (isApproximate ? MAX_AGE_OF_APPROXIMATE_MS : MAX_AGE_MS);
}

/**
 * Resolves with the position of the phone. Ignores the last known position, which the phone reports
 * first, if it is too old. An iPhone also reports when its compass has turned, and then there may be
 * no position yet.
 */
const waitForPosition = () =>
  new Promise<GeolocationPosition>((resolve, reject) => {
    const onPosition = (position?: GeolocationPosition) => {
      if (!position || !isRecent(position)) return;
      stop();
      resolve(position);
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

/**
 * The last position that was found. It is used again while it is recent. A new search would end as
 * soon as it starts, because the map library reports this position at once. But an iPhone ignores a
 * request to stop a search that has only just been started, and would use its GPS from then on.
 */
let lastPosition: GeolocationPosition | undefined;

export const location: Location = {
  async find() {
    if (!(await requestLocationPermission())) return undefined;
    if (!lastPosition || !isRecent(lastPosition)) lastPosition = await waitForPosition();
    const { longitude, latitude } = lastPosition.coords;
    return [longitude, latitude];
  },
};
