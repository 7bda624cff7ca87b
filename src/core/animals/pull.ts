import { api } from '@/services/api';
import { shareNextRun } from '@/utils/promises';
import { pullChangesByPage } from '../shared/pullChangesByPage';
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
