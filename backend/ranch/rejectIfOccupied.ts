import { badRequest } from '../http/response';
import type { RanchStore } from '../store/ranchStore';
import type { Animal } from '../store/records';

/**
 * Throws if a pasture or cattle group still contains animals. Only empty pastures and groups can be
 * deleted.
 */
export function rejectIfOccupied(ranch: RanchStore, isInside: (animal: Animal) => boolean) {
  if (ranch.all('animal').some(isInside)) throw badRequest('There are still animals in it.');
}
