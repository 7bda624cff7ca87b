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
])('%s: old positions are ignored, but approximate ones may be older', async (os, unit) => {
  Object.assign(Platform, { OS: os });
  const at = (longitude: number, ageInMinutes: number, accuracy: number) => ({
    coords: { longitude, latitude: 40, accuracy },
    timestamp: (Date.now() - ageInMinutes * 60_000) / unit,
  });
  mockLast = at(-110, 240, 2000);
  const found = location.find();
  await new Promise(setImmediate);
  for (const position of [at(-100, 15, 12), at(-90, 15, 2000)])
    for (const listener of mockListeners) listener(position);
  expect(await found).toEqual([-90, 40]);
  expect(mockListeners.size).toBe(0);
});
