import { statusIds } from '@/constants/animalPropertyIds';
import { getEligibleAnimalFilters } from '@/core/activities/animalEligibility';
import { selectAnimals } from '@/core/animals/animalSelection';
import type { AnimalFilters } from '@/store/listFilters';
import type { ActivityType, Animal } from '@/store/recordTypes';
import type { Dispatch } from '@/store/store';
import { openRoute } from './navigation';

interface AnimalSelectionOptions {
  /**
   * The activity for which the user selects animals. Without it, the user chooses an activity
   * afterwards.
   */
  activity?: ActivityType;
  /**
   * Animals that are already selected when the herd list opens. They are at the top of the list.
   */
  animals?: Animal[];
  /**
   * Filters for the herd list. They replace the filters that the app would choose for the activity.
   */
  filters?: Partial<AnimalFilters>;
  isActivityTracker?: boolean;
  /** The local id of the task that is completed when the activity is recorded. */
  taskId?: string;
  /** The server id of the notification that asked for the activity. */
  notificationId?: number;
}

/**
 * Opens the herd list for selecting animals: `dispatch(openAnimalSelection({ activity, animals
 * }))`.
 */
export const openAnimalSelection =
  ({ activity, animals = [], filters, ...params }: AnimalSelectionOptions) =>
  (dispatch: Dispatch) => {
    dispatch({
      type: 'ASSERT_FILTERS',
      payload: {
        STATUS: [statusIds.Active],
        ...getEligibleAnimalFilters(activity?.sv_id),
        ...filters,
        SELECTED_ANIMALS: animals.map(({ sv_id }) => sv_id),
      },
    });
    dispatch(selectAnimals(animals));
    openRoute('AnimalListing', { selectedActivity: activity, ...params });
  };
