import type { AnimalFilters } from '@/store/filters';
import type { Animal } from '@/store/rows';
import type { Dispatch, State } from '@/store/store';
import { canBeSelected, getServerOrLocalId, isSameAnimal } from './animalTraits';
import { getAnimalsMatching } from './herdQueries';

/**
 * The animals that were chosen for some work. They stay chosen while a screen of that work is open,
 * so that whoever comes back finds them, until it is recorded.
 */

/** The herd list opens on these, whatever was filtered before. */
const activeAnimals = { STATUS: [1] };

/** Somebody is choosing animals for an activity, and would lose them by leaving. */
export const isSelectingAnimals = ({ animal }: State) =>
  Boolean(animal.animalFilters.ACTIVITY_TABLE_NAME);

export const toggleAnimal = (chosen: Animal[], animal: Animal): Animal[] => {
  const others = chosen.filter((one) => !isSameAnimal(one, animal));
  if (others.length < chosen.length) return others;
  return canBeSelected(animal) ? [...chosen, animal] : chosen;
};

export const selectAnimals = (animals: Animal[]) => (dispatch: Dispatch) =>
  dispatch({ type: 'ASSERT_ANIMAL_LIST', payload: animals.filter(canBeSelected) });

/**
 * Chooses all that meet the filters besides those that are chosen, which a search may hide; unless
 * somebody has chosen otherwise or left meanwhile.
 */
export const selectAllMatching =
  (filters: Partial<AnimalFilters>) => async (dispatch: Dispatch, getState: () => State) => {
    const before = getState().animal.selectedAnimalList;
    const animals = await getAnimalsMatching(filters);
    if (getState().animal.selectedAnimalList !== before) return;
    const found = new Set(animals.flatMap((animal) => [animal.id, getServerOrLocalId(animal)]));
    const others = before.filter(
      (one) => !found.has(one.id) && !found.has(getServerOrLocalId(one)),
    );
    dispatch(selectAnimals([...others, ...animals]));
  };

/** Chooses an animal, or no longer. */
export const toggleSelection = (animal: Animal) => (dispatch: Dispatch, getState: () => State) =>
  dispatch({
    type: 'ASSERT_ANIMAL_LIST',
    payload: toggleAnimal(getState().animal.selectedAnimalList, animal),
  });

/** Drops the chosen animals; the herd list keeps its other filters. */
export const clearSelection = () => (dispatch: Dispatch, getState: () => State) => {
  const { animalFilters, selectedAnimalList } = getState().animal;
  if (selectedAnimalList.length > 0) dispatch({ type: 'RESET_ANIMAL_LIST' });
  if (animalFilters.SELECTED_ANIMALS?.length)
    dispatch({ type: 'ASSERT_FILTERS', payload: { ...animalFilters, SELECTED_ANIMALS: [] } });
};

/** Drops the chosen animals, and every filter of the herd list but the one for active animals. */
export const resetHerdList = () => (dispatch: Dispatch) => {
  dispatch({ type: 'RESET_ANIMAL_LIST' });
  dispatch({ type: 'ASSERT_FILTERS', payload: activeAnimals });
};
