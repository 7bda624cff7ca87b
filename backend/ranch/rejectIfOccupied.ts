import { badRequest } from '../http/response';
import type { RanchStore } from '../store/ranchStore';
import type { Animal } from '../store/records';

/** A place goes only once no animal stands there. */
export function rejectIfOccupied(ranch: RanchStore, stands: (animal: Animal) => boolean) {
  if (ranch.all('animal').some(stands)) throw badRequest('There are still animals in it.');
}
