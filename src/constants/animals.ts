import { toChoices } from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';
import { colors } from './colors';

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

/**
 * The gender that a castration sets: its id goes into the column `animalGenderId`, its name into
 * `animalGender`.
 */
export const ANIMAL_GENDER_STEER = { id: 3, name: 'Steer' } as const;

export const breedStatusIds = { Open: 1, Exposed: 2, Pregnant: 3 } as const;

/**
 * The breeding status after a calving, and after a promotion of an animal that has none yet: its id
 * goes into the column `breedStatusId`, its name into `breedStatusName`.
 */
export const BREEDING_STATUS_OPEN = { id: 1, name: 'Open' } as const;

export const ownerShipIds = { Purchased: 1, Raised: 2 } as const;

export const OWNERSHIP_OPTION = (t: Translate) => toChoices(t, [1, 'PURCHASE'], [2, 'RAISED']);

type Id = number | null | undefined;

/** Returns the colour of the dot beside an animal's status. */
export function animalStatusColor(statusId: Id) {
  switch (statusId) {
    case statusIds.Dead:
      return colors.death;
    case statusIds.Sold:
      return colors.sold;
    case statusIds.Reference:
      return colors.refrence;
    default:
      return colors.active;
  }
}

/** Returns the name of the icon for an animal type. */
export function getAnimalTypeIcon(animalTypeId: Id) {
  switch (animalTypeId) {
    case animalTypeIds.Bull:
      return 'bull';
    case animalTypeIds.Heifer:
      return 'calf';
    case animalTypeIds.replacementHeifer:
      return 'heifer';
    case animalTypeIds.Steer:
      return 'steer';
    default:
      return 'cow';
  }
}
