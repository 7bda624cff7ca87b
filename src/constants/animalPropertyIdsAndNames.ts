/**
 * Server ids of the animal types. Heifers and bull calves have the same type id and differ in
 * `animalGenderId`.
 */
export const animalTypeIds = {
  Bull: 1,
  Cow: 2,
  Heifer: 3,
  Calf: 3,
  replacementHeifer: 4,
  Steer: 5,
} as const;

/** Ids of the status of an animal. */
export const statusIds = { Active: 1, Dead: 2, Sold: 3, Reference: 4 } as const;

/** Server ids for the sex of an animal, as stored in `animalGenderId`. */
export const genderIds = { BullCalf: 1, Heifer: 2, Steer: 3 } as const;
export const breedStatusIds = { Open: 1, Exposed: 2, Pregnant: 3 } as const;
export const ownerShipIds = { Purchased: 1, Raised: 2 } as const;

/**
 * Values that activities set on an animal. For example, a castration stores the id of "Steer" in
 * `animalGenderId`, and the name "Steer" in the column for the name.
 */
export const BREEDING_STATUS_OPEN = { id: 1, name: 'Open' } as const;
export const BREEDING_STATUS_EXPOSED = { id: 2, name: 'Exposed' } as const;
export const ANIMAL_GENDER_STEER = { id: 3, name: 'Steer' } as const;
export const ANIMAL_DEAD_STATUS = { id: 2, name: 'Dead' } as const;
export const PROMOTE_TO_BULL = { id: 1, name: 'Bull' } as const;
export const PROMOTE_TO_COW = { id: 2, name: 'Cow' } as const;
export const PROMOTE_TO_REPLACEMENT_HEIFER = { id: 4, name: 'ReplacementHeifer' } as const;
export const DEFAULT_GENDER = { id: 0, name: '' } as const;
