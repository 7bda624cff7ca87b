import { Platform } from 'react-native';
import { location } from './location.native';

type Listener = (position: object) => void;

const mockListeners = new Set<Listener>();
/**
 * Last known position of the phone. The library in this test reports it at once, as the real
 * library does.
 */
let mockLast: object;

jest.mock('react-native', () => ({ Platform: {} }));
jest.mock('./locationPermission', () => ({ requestLocationPermission: async () => true }));
jest.mock('@maplibre/maplibre-react-native', () => ({
  LocationManager: {
    addListener(listener: Listener) {
      mockListeners.add(listener);
      listener(mockLast);
    },
    removeListener: (listener: Listener) => mockListeners.delete(listener),
  },
}));

test.each([
  ['android', 1],
  ['ios', 1000],
])('%s: a position from hours ago is ignored', async (os, unit) => {
  Object.assign(Platform, { OS: os });
  const at = (longitude: number, ageMs: number) => ({
    coords: { longitude, latitude: 40 },
    timestamp: (Date.now() - ageMs) / unit,
  });
  mockLast = at(-100, 4 * 3_600_000);
  const found = location.find();
  await new Promise(setImmediate);
  for (const listener of mockListeners) listener(at(-90, 1000));
  expect(await found).toEqual([-90, 40]);
  expect(mockListeners.size).toBe(0);
});
