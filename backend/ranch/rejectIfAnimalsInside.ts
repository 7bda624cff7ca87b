import { createBadRequestError } from '../http/apiResponsesAndErrors';
import type { RanchStore } from '../store/ranchStore';
import type { Animal } from '../store/recordTypes';

/**
 * Throws if a pasture or cattle group still contains animals. Only empty pastures and groups can be
 * deleted.
 */
export function rejectIfAnimalsInside(ranch: RanchStore, isInside: (animal: Animal) => boolean) {
  if (ranch.all('animal').some(isInside))
    throw createBadRequestError('There are still animals in it.');
}
