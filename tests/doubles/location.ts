import type { Location } from '../../src/platform/location';

/**
 * Simulates the phone's location service. `find` returns no position, unless a test replaces this
 * function.
 */
export const location: Location = { find: async () => undefined };
