import { DEFAULT_DATE } from '@/constants/app';
import { api } from '@/services/api';
import { pullPages } from '../shared/pullPages';
import { inTurn } from '../shared/singleFlight';
import { storeAnimals } from './store';

/** Brings the animals that have changed, and tells whether there were any. */
export const pullAnimals = inTurn(async (): Promise<boolean> => {
  let changed = false;
  await pullPages({
    key: 'animal',
    ask: (page, since) => api.FILTER_ANIMALS({ ModifiedOn: since?.text ?? DEFAULT_DATE, ...page }),
    items: ({ animals }) => animals,
    async store(writer, records) {
      changed = true;
      await storeAnimals(writer, records);
    },
  });
  return changed;
});
