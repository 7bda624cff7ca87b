import { api } from '@/services/api';
import { keepUnsentEffects } from '../activities/keepUnsentEffects';
import { pullPages } from '../shared/pullPages';
import { readable } from '../shared/readable';
import { singleFlight } from '../shared/singleFlight';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './table';

/**
 * Brings the animals that have changed, and tells whether there were any. What was done to them here
 * and waits to be sent goes on showing.
 */
export const pullAnimals = singleFlight(async (): Promise<boolean> => {
  let changed = false;
  try {
    await pullPages(
      'animal',
      api.FILTER_ANIMALS,
      ({ animals }) => animals,
      (writer, records) => {
        changed ||= records.length > 0;
        return AnimalManager.storePulled(writer, readable(records, AnimalMapDTOTOModel));
      },
    );
  } finally {
    if (changed) await keepUnsentEffects();
  }
  return changed;
});
