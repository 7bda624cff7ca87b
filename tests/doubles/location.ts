import type { Location } from '../../src/platform/location';

/** `find` returns no position. Tests that need a position replace `find`. */
export const location: Location = { find: async () => undefined };
