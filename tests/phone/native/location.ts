import { isIos, state } from '../device/phoneState';
import { inBackground, NativeError } from './background';

type Listener = (position: object) => void;

/** How long a phone takes to find out where it is now. */
const SEARCH_MS = 200;

const listeners = new Set<Listener>();
let last = { at: [0, 51], timestamp: Date.now() - 24 * 3600_000 };

/** An iPhone tells nothing before the user has allowed it. */
let allowed = !isIos;

function report() {
  if (!allowed || !state.isLocationAllowed) return;
  const [longitude, latitude] = last.at;
  const unknown = { altitude: null, altitudeAccuracy: null, heading: null, speed: null };
  const coords = { longitude, latitude, accuracy: 12, ...unknown };
  // An iPhone tells seconds.
  const timestamp = isIos ? last.timestamp / 1000 : last.timestamp;
  for (const listener of listeners) listener({ coords, timestamp });
}

/** MapLibre's native side. What it tells first is where the phone was the last time, a day ago. */
export const MLRNLocationModule = {
  start() {
    setTimeout(report);
    setTimeout(() => {
      if (state.position) last = { at: state.position, timestamp: Date.now() };
      report();
    }, SEARCH_MS);
  },
  stop() {},
  setMinDisplacement() {},
  getCurrentPosition: async () => null,
  requestPermissions: () =>
    inBackground(() => {
      allowed = state.isLocationAllowed;
      if (!allowed) throw new NativeError('requestPermissions', 'Request denied');
    }),
  onUpdate(listener: Listener) {
    listeners.add(listener);
    return { remove: () => void listeners.delete(listener) };
  },
};
