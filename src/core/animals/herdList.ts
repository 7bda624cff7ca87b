import { isOnline } from '@/services/http/client';
import { sessionGuard } from '@/services/session/epoch';
import { asyncAction } from '@/store/asyncAction';
import type { AnimalFilters } from '@/store/filters';
import type { ListedAnimal } from '@/store/rows';
import type { Dispatch } from '@/store/store';
import { getHerdPage } from './herd';
import { pullAnimals } from './pull';

/** The list that is being shown, with the pages that have been asked for. */
let list = { pages: 0 };

const showPage = asyncAction(
  'GET_FILTERED_ANIMALS',
  async (filters: Partial<AnimalFilters>, page: number): Promise<ListedAnimal[]> => {
    if (page === 1) list = { pages: 0 };
    const mine = list;
    mine.pages += 1;
    const animals = await getHerdPage(filters, page);
    // Who types on has asked for another list meanwhile, in which these would stand, too.
    return mine === list ? animals : [];
  },
  { success: (animals) => ({ animals }) },
);

/** Takes up what others have changed, as long as nobody has scrolled on or asked for another list. */
async function refresh(dispatch: Dispatch, filters: Partial<AnimalFilters>): Promise<void> {
  const mine = list;
  const stillSignedIn = sessionGuard();
  if (!(await isOnline()) || !(await pullAnimals())) return;
  const animals = await getHerdPage(filters);
  stillSignedIn();
  if (mine !== list || mine.pages > 1) return;
  dispatch({ type: 'RESET_ANIMALS_LIST' });
  dispatch({ type: 'GET_FILTERED_ANIMALS_SUCCESS', payload: { animals } });
}

/** Adds a page of the herd, as the phone knows it, to the list of the store. */
export const getAnimalList =
  (filters: Partial<AnimalFilters>, page = 1) =>
  async (dispatch: Dispatch): Promise<void> => {
    await dispatch(showPage(filters, page));
    if (page === 1) void refresh(dispatch, filters).catch(console.warn);
  };
