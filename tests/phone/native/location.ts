import { isIos, reportFault, state } from '../device/phoneState';
import { NativeError, runAfterRandomDelay } from './runAfterRandomDelay';

type Listener = (position?: object) => void;

/** Time until the phone has found its current location. */
const SEARCH_MS = 200;

/**
 * Age of the location that the phone finds. The simulated user allows only an approximate location,
 * and phones measure it only every 10 to 15 minutes.
 */
const LOCATION_AGE_MS = 9 * 60_000;

const listeners = new Set<Listener>();
let lastPosition = { coordinates: [0, 51], timestamp: Date.now() - 24 * 3600_000 };

/** Location permission of the simulated phone. On iOS, the app must request it first. */
let isAllowed = !isIos;

/** True from the request to search for the location until the search has started. */
let isStarting = false;

function report() {
  if (!isAllowed || !state.isLocationAllowed) return;
  const [longitude, latitude] = lastPosition.coordinates;
  const unknownValues = { altitude: null, altitudeAccuracy: null, heading: null, speed: null };
  const coords = { longitude, latitude, accuracy: 2000, ...unknownValues };
  // MapLibre reports the time in seconds on iOS and in milliseconds on Android.
  const timestamp = isIos ? lastPosition.timestamp / 1000 : lastPosition.timestamp;
  for (const listener of listeners) listener({ coords, timestamp });
}

/**
 * Test double of MapLibre's location module. It reports yesterday's location first, and the
 * current location later, as a phone does.
 */
export const MLRNLocationModule = {
  start() {
    isStarting = true;
    setTimeout(() => {
      isStarting = false;
      // On iOS, MapLibre also reports when the compass turns, even if it has no location yet.
      if (isIos) for (const listener of listeners) listener();
      report();
    });
    setTimeout(() => {
      if (state.position)
        lastPosition = { coordinates: state.position, timestamp: Date.now() - LOCATION_AGE_MS };
      report();
    }, SEARCH_MS);
  },
  stop() {
    // On iOS, MapLibre ignores a request to stop a search that has not started yet.
    if (isIos && isStarting) reportFault('the iPhone never stops searching for its location');
  },
  setMinDisplacement() {},
  getCurrentPosition: async () => null,
  requestPermissions: () =>
    runAfterRandomDelay(() => {
      isAllowed = state.isLocationAllowed;
      if (!isAllowed) throw new NativeError('requestPermissions', 'Request denied');
    }),
  onUpdate(listener: Listener) {
    listeners.add(listener);
    return { remove: () => void listeners.delete(listener) };
  },
};
