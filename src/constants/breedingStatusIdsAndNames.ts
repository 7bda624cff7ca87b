export const breedStatusIds = { Open: 1, Exposed: 2, Pregnant: 3 } as const;

/**
 * The breeding status that a calving sets on a cow: its id goes into the column `breedStatusId`, and
 * its name into `breedStatusName`.
 */
export const BREEDING_STATUS_OPEN = { id: 1, name: 'Open' } as const;
