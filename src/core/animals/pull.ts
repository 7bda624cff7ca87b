import { api } from '@/services/api';
import { pullChangesByPage } from '../shared/pullChangesByPage';
import { shareNextRun } from '../shared/singleFlight';
import { storeAnimalsFromServer } from './storeAnimalsFromServer';

/** Pulls changed animals and returns whether there were any. */
export const pullAnimals = shareNextRun(async (): Promise<boolean> => {
  let changed = false;
  await pullChangesByPage({
    key: 'animal',
    request: api.FILTER_ANIMALS,
    items: ({ animals }) => animals,
    async store(writer, records) {
      changed = true;
      await storeAnimalsFromServer(writer, records);
    },
  });
  return changed;
});
