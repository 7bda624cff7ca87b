import { type GeolocationPosition, LocationManager } from '@maplibre/maplibre-react-native';
import type { Location } from './location';
import type { Position } from './maps';

const PATIENCE = 60_000;

/** The first position that comes in; its last known one may be a day old. */
const reading = () =>
  new Promise<Position>((resolve, reject) => {
    const hear = ({ coords }: GeolocationPosition) => {
      stop();
      resolve([coords.longitude, coords.latitude]);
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
  find: async () => ((await LocationManager.requestPermissions()) ? reading() : undefined),
};
