import { refuse } from '../http/answer';
import type { Ranch } from '../store/ranch';
import type { Animal } from '../store/records';

/** A place goes only once no animal stands there. */
export function refuseIfUsed(ranch: Ranch, stands: (animal: Animal) => boolean) {
  if (ranch.all('animal').some(stands)) throw refuse('There are still animals in it.');
}
