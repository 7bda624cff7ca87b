/**
 * The gender that a castration sets: its id goes into the column `animalGenderId`, its name into
 * `animalGender`.
 */
export const ANIMAL_GENDER_STEER = { id: 3, name: 'Steer' } as const;
