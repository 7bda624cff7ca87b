import { statusIds } from '@/constants/serverIds';
import { getEligibilityFilters } from '@/core/activities/eligibility';
import { selectAnimals } from '@/core/animals/selection';
import type { AnimalFilters } from '@/store/filters';
import type { ActivityType, Animal } from '@/store/rows';
import type { Dispatch } from '@/store/store';
import { openRoute } from './navigation';

interface AnimalSelectionOptions {
  /** The activity for which animals are selected. Without one, the user chooses it afterwards. */
  activity?: ActivityType;
  /** Animals that are selected from the start and listed first. */
  animals?: Animal[];
  /** Filters of the herd list; they override the filters that follow from the activity. */
  filters?: Partial<AnimalFilters>;
  isActivityTracker?: boolean;
  /** The local id of the task that the activity completes. */
  taskId?: string;
  /** The server id of the notification that asked for the activity. */
  notificationId?: number;
}

/**
 * Opens the herd list to select animals: `dispatch(openAnimalSelection({ activity, animals }))`.
 */
export const openAnimalSelection =
  ({ activity, animals = [], filters, ...params }: AnimalSelectionOptions) =>
  (dispatch: Dispatch) => {
    dispatch({
      type: 'ASSERT_FILTERS',
      payload: {
        STATUS: [statusIds.Active],
        ...getEligibilityFilters(activity?.sv_id),
        ...filters,
        SELECTED_ANIMALS: animals.map(({ sv_id }) => sv_id),
      },
    });
    dispatch(selectAnimals(animals));
    openRoute('AnimalListing', { selectedActivity: activity, ...params });
  };
