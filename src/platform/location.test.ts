type Listener = (position: object) => void;

const mockPlatform = { OS: '' };
const mockListeners = new Set<Listener>();
/**
 * Last known position of the phone. The library in this test reports it at once, as the real
 * library does.
 */
let mockLast: object;

jest.mock('react-native', () => ({ Platform: mockPlatform }));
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

/** Loads the module anew, because it remembers the last position. */
function loadLocation(os: string) {
  mockPlatform.OS = os;
  let loaded: typeof import('./location.native') | undefined;
  jest.isolateModules(() => {
    loaded = require('./location.native');
  });
  return loaded?.location;
}

test.each([
  ['android', 1],
  ['ios', 1000],
])('%s: old positions are ignored, but approximate ones may be older', async (os, unit) => {
  const at = (longitude: number, ageInMinutes: number, accuracy: number) => ({
    coords: { longitude, latitude: 40, accuracy },
    timestamp: (Date.now() - ageInMinutes * 60_000) / unit,
  });
  mockLast = at(-110, 240, 2000);
  const found = loadLocation(os)?.find();
  await new Promise(setImmediate);
  for (const position of [at(-100, 15, 12), at(-90, 15, 2000)])
    for (const listener of mockListeners) listener(position);
  expect(await found).toEqual([-90, 40]);
  expect(mockListeners.size).toBe(0);
});
