import { badRequest } from '../http/response';
import type { RanchStore } from '../store/ranchStore';
import type { Animal } from '../store/records';

/** Throws if a pasture or group still contains animals, so that it can't be deleted. */
export function rejectIfOccupied(ranch: RanchStore, isInside: (animal: Animal) => boolean) {
  if (ranch.all('animal').some(isInside)) throw badRequest('There are still animals in it.');
}
