import type { keepRowsOnHiddenScreen as Shared } from './listOnHiddenScreen';

// On phones, the rows of a hidden screen keep their height.
export const keepRowsOnHiddenScreen: typeof Shared = {};
