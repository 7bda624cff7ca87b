import { DEFAULT_DATE } from '@/constants/app';
import { api } from '@/services/api';
import { ITEM_PER_PAGE, pull } from '../shared/pull';
import { readable } from '../shared/readable';
import { singleFlight } from '../shared/singleFlight';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './table';

/** Brings the animals that have changed, oldest change first, and tells whether there were any. */
export const pullAnimals = singleFlight(async (): Promise<boolean> => {
  let changed = false;
  await pull({
    key: 'animal',
    ask: (since, PageNo) =>
      api.FILTER_ANIMALS({
        ModifiedOn: since?.text ?? DEFAULT_DATE,
        PerPage: ITEM_PER_PAGE,
        PageNo,
      }),
    read({ result }) {
      const items = result.animals ?? [];
      changed ||= items.length > 0;
      return { items, stamp: items.at(-1)?.modifiedOn, more: items.length === ITEM_PER_PAGE };
    },
    store: (writer, records) =>
      AnimalManager.storePulled(writer, readable(records, AnimalMapDTOTOModel)),
  });
  return changed;
});
