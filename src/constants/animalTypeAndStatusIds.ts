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
