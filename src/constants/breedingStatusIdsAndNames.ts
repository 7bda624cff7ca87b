export const breedStatusIds = { Open: 1, Exposed: 2, Pregnant: 3 } as const;

/**
 * The breeding status after a calving, and after a promotion of an animal that has none yet: its id
 * goes into the column `breedStatusId`, its name into `breedStatusName`.
 */
export const BREEDING_STATUS_OPEN = { id: 1, name: 'Open' } as const;
