import type { Location } from '../../src/platform/location';

/** A device that won't say where it is; a test that needs a position gives it another `find`. */
export const location: Location = { find: async () => undefined };
