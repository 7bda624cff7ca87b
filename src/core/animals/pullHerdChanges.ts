import { NoResponseError } from '@/services/http/responseEnvelopeAndErrors';
import { pullAnimals } from './pull';
import { newAnimalPush } from './pushNewAnimals';

/**
 * Pulls changed animals for an open list. Sends new calves first: the server may already have stored a
 * calf whose response has not arrived, and a pull would list this calf twice.
 */
export async function pullHerdChanges(): Promise<void> {
  const result = await newAnimalPush.push();
  if (result instanceof NoResponseError) throw result;
  await pullAnimals();
}
