/** Server ids for the sex of an animal, as stored in `animalGenderId`. */
export const genderIds = { BullCalf: 1, Heifer: 2, Steer: 3 } as const;
