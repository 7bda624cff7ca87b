import { animalTypeIds, statusIds } from './animalTypeAndStatusIds';
import { colors } from './colors';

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
