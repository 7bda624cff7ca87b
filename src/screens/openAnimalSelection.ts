import { statusIds } from '@/constants/serverIds';
import { eligibilityFilters } from '@/core/activities/eligibility';
import { selectAnimals } from '@/core/animals/selection';
import type { AnimalFilters } from '@/store/filters';
import type { ActivityType, Animal } from '@/store/rows';
import type { Dispatch } from '@/store/store';
import { openRoute } from './navigation';

interface AnimalSelectionOptions {
  /** What is to be done to them; left open, it is chosen after them. */
  activity?: ActivityType;
  /** They are chosen already, and stand before the others. */
  animals?: Animal[];
  /** Whom the list offers besides, where that isn't everybody who may take the activity. */
  filters?: Partial<AnimalFilters>;
  isActivityTracker?: boolean;
  /** What the activity that follows finishes: a task, by its local id, or what a notification asks for. */
  taskId?: string;
  notificationId?: number;
}

/** Opens the herd list to choose animals for an activity. `dispatch(openHerd({ activity, animals }))` */
export const openAnimalSelection =
  ({ activity, animals = [], filters: offered, ...opener }: AnimalSelectionOptions) =>
  (dispatch: Dispatch) => {
    dispatch({
      type: 'ASSERT_FILTERS',
      payload: {
        STATUS: [statusIds.Active],
        ...eligibilityFilters(activity?.sv_id),
        ...offered,
        SELECTED_ANIMALS: animals.map(({ sv_id }) => sv_id),
      },
    });
    dispatch(selectAnimals(animals));
    openRoute('AnimalListing', { selectedActivity: activity, ...opener });
  };
