import type { Dispatch, State } from '@/store/store';

/** The herd list opens on these, whatever was filtered before. */
const activeAnimals = { STATUS: [1] };

/** Somebody is choosing animals for an activity, and would lose them by leaving. */
export const isChoosing = ({ animal }: State) => Boolean(animal.animalFilters.ACTIVITY_TABLE_NAME);

/** Drops the chosen animals, and every filter of the herd list but the one for active animals. */
export const freshHerdList = () => (dispatch: Dispatch) => {
  dispatch({ type: 'RESET_ANIMAL_LIST' });
  dispatch({ type: 'MULTI_SELECT_ANIMAL', payload: false });
  dispatch({ type: 'RESET_PRESERVE_ANIMAL_LIST' });
  dispatch({ type: 'ASSERT_FILTERS', payload: activeAnimals });
};

/** Drops the chosen animals; the herd list keeps its other filters. */
export const dropChosen = () => (dispatch: Dispatch, getState: () => State) => {
  dispatch({ type: 'MULTI_SELECT_ANIMAL', payload: false });
  dispatch({ type: 'RESET_PRESERVE_ANIMAL_LIST' });
  const { animalFilters } = getState().animal;
  dispatch({ type: 'ASSERT_FILTERS', payload: { ...animalFilters, SELECTED_ANIMALS: [] } });
};
