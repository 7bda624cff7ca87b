import type { AnimalFilters } from '@/store/defaultListFilters';
import type { Animal } from '@/store/recordTypes';
import type { Dispatch, State } from '@/store/store';
import { getServerOrLocalId, isAnimalSelectable, isSameAnimal } from './animalTraits';
import { getAllAnimalsId } from './findAnimals';
import { getAnimalsMatchingFilters } from './herdQueries';

// The animals that the user has selected for an activity. They stay selected until the activity is
// saved or its screens are closed.

/** The default filters of the animal list. */
const defaultFilters = { STATUS: [1] };

/** Returns whether the user is selecting animals for an activity. */
export const isSelectingAnimals = ({ animal }: State) =>
  Boolean(animal.animalFilters.ACTIVITY_TABLE_NAME);

/**
 * Returns the list of selected animals after the user has tapped an animal: the animal is added, or
 * removed if it was already selected.
 */
export const addOrRemoveAnimal = (selected: Animal[], animal: Animal): Animal[] => {
  const others = selected.filter((one) => !isSameAnimal(one, animal));
  if (others.length < selected.length) return others;
  return isAnimalSelectable(animal) ? [...selected, animal] : selected;
};

/**
 * Returns the list of selected animals after the user has pressed "Select All": `animals` are added
 * to it. Animals that were already selected are listed once.
 */
export const addAnimals = (selected: Animal[], animals: Animal[]): Animal[] => {
  const added = new Set(animals.flatMap((animal) => [animal.id, getServerOrLocalId(animal)]));
  const others = selected.filter(
    (one) => !added.has(one.id) && !added.has(getServerOrLocalId(one)),
  );
  return [...others, ...animals];
};

export const replaceSelectedAnimals = (animals: Animal[]) => (dispatch: Dispatch) =>
  dispatch({ type: 'ASSERT_ANIMAL_LIST', payload: animals.filter(isAnimalSelectable) });

/**
 * Reads the selected animals from the database again, because a sync can change them. Animals that
 * were sold or deleted are removed from the selection.
 */
export const refreshSelectedAnimals =
  () =>
  async (dispatch: Dispatch, getState: () => State): Promise<void> => {
    const before = getState().animal.selectedAnimalList;
    if (before.length === 0) return;
    const animals = await getAllAnimalsId(
      before.map(({ id, sv_id }) => ({ animalLocalId: id, animalId: sv_id })),
    );
    // The user has changed the selection while the animals were read.
    if (getState().animal.selectedAnimalList !== before) return dispatch(refreshSelectedAnimals());
    dispatch(replaceSelectedAnimals(animals.filter((animal) => animal !== undefined)));
  };

/**
 * Selects all animals that match the filters, in addition to the animals that are already selected.
 * Does nothing if the user has selected or deselected an animal while the animals were read.
 */
export const addMatchingAnimalsToSelection =
  (filters: Partial<AnimalFilters>) => async (dispatch: Dispatch, getState: () => State) => {
    const before = getState().animal.selectedAnimalList;
    const animals = await getAnimalsMatchingFilters(filters);
    // `refreshSelectedAnimals` can have replaced the list by one with the same animals.
    const selected = getState().animal.selectedAnimalList;
    if (selected.length !== before.length) return;
    dispatch(replaceSelectedAnimals(addAnimals(selected, animals)));
  };

export const toggleAnimalSelection =
  (animal: Animal) => (dispatch: Dispatch, getState: () => State) =>
    dispatch({
      type: 'ASSERT_ANIMAL_LIST',
      payload: addOrRemoveAnimal(getState().animal.selectedAnimalList, animal),
    });

/** Clears the selection of animals and keeps the other filters of the animal list. */
export const clearAnimalSelection = () => (dispatch: Dispatch, getState: () => State) => {
  const { animalFilters, selectedAnimalList } = getState().animal;
  if (selectedAnimalList.length > 0) dispatch({ type: 'RESET_ANIMAL_LIST' });
  if (animalFilters.SELECTED_ANIMALS?.length)
    dispatch({ type: 'ASSERT_FILTERS', payload: { ...animalFilters, SELECTED_ANIMALS: [] } });
};

/** Clears the selection of animals and resets the animal list to its default filters. */
export const resetHerdSelectionAndFilters = () => (dispatch: Dispatch) => {
  dispatch({ type: 'RESET_ANIMAL_LIST' });
  dispatch({ type: 'ASSERT_FILTERS', payload: defaultFilters });
};
