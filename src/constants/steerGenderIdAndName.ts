/**
 * Values that the app stores in an animal after an activity: `id` in the id column, such as
 * `animalGenderId`, and `name` in the column for the name.
 */
export const ANIMAL_GENDER_STEER = { id: 3, name: 'Steer' } as const;
