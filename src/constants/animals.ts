import { colors } from './colors';
import { animalTypeIds, statusIds } from './serverIds';

type Id = number | null | undefined;

/** The dot beside a living animal's status. */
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

/** The icon before an animal's type. */
export function animalTypeIcon(animalTypeId: Id) {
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
