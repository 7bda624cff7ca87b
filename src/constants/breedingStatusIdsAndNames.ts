export const breedStatusIds = { Open: 1, Exposed: 2, Pregnant: 3 } as const;

/**
 * Values that activities set on an animal. For example, a castration stores the id of "Steer" in
 * `breedStatusId`, and the name "Steer" in the column for the name.
 */
export const BREEDING_STATUS_OPEN = { id: 1, name: 'Open' } as const;
