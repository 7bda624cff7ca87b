import { apiError } from '../http/response';
import type { Ranch } from '../store/ranch';
import type { Animal } from '../store/records';

/** A place goes only once no animal stands there. */
export function rejectIfOccupied(ranch: Ranch, stands: (animal: Animal) => boolean) {
  if (ranch.all('animal').some(stands)) throw apiError('There are still animals in it.');
}
