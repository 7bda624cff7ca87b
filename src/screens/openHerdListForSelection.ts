import { statusIds } from '@/constants/animals';
import { getEligibleAnimalFilters } from '@/core/activities/animalEligibility';
import { replaceSelectedAnimals } from '@/core/animals/animalSelection';
import type { AnimalFilters } from '@/store/defaultListFilters';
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
 * Opens the herd list for selecting animals: `dispatch(openHerdListForSelection({ activity, animals
 * }))`.
 */
export const openHerdListForSelection =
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
    dispatch(replaceSelectedAnimals(animals));
    openRoute('AnimalListing', { selectedActivity: activity, ...params });
  };
