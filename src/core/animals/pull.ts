import { api } from '@/services/api';
import { pullPages } from '../shared/pullPages';
import { shareNextRun } from '../shared/singleFlight';
import { storeAnimals } from './storeAnimals';

/** Pulls changed animals and returns whether there were any. */
export const pullAnimals = shareNextRun(async (): Promise<boolean> => {
  let changed = false;
  await pullPages({
    key: 'animal',
    request: api.FILTER_ANIMALS,
    items: ({ animals }) => animals,
    async store(writer, records) {
      changed = true;
      await storeAnimals(writer, records);
    },
  });
  return changed;
});
