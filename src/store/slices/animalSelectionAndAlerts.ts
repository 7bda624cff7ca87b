import { createSliceReducer } from '../createSliceReducer';
import { type AnimalFilters, animalFilters, setEmptyFiltersToNull } from '../defaultListFilters';
import type {
  Animal,
  AnimalAlert,
  CowDueForCalving,
  DueActivity,
  EarTagColor,
  HerdCount,
  Pasture,
} from '../recordTypes';

interface AnimalState {
  /** Numbers of animals by type, sex and status, for the chart of the herd on the dashboard. */
  animalChart: HerdCount[];
  selectedAnimalList: Animal[];
  selectedPastureList: Pasture[];
  earTagColors: EarTagColor[];
  calvingCows: CowDueForCalving[];
  activityTracker: DueActivity[];
  activityAlerts: AnimalAlert[];
  animalFilters: AnimalFilters;
}

const initial: AnimalState = {
  animalChart: [],
  selectedAnimalList: [],
  selectedPastureList: [],
  earTagColors: [],
  calvingCows: [],
  activityTracker: [],
  activityAlerts: [],
  animalFilters,
};

export const animalReducer = createSliceReducer(initial, {
  ASSERT_FILTERS: (_, given) => ({ animalFilters: setEmptyFiltersToNull(animalFilters, given) }),
  ASSERT_ANIMAL_LIST: (_, animals) => ({ selectedAnimalList: animals }),
  RESET_ANIMAL_LIST: () => ({ selectedAnimalList: [] }),
  ASSERT_PASTURE_LIST: (_, pastures) => ({ selectedPastureList: pastures }),
  RESET_PASTURE_LIST: () => ({ selectedPastureList: [] }),

  EAR_TAG_COLOR: ({ earTagColors }, { data = earTagColors }) => ({ earTagColors: data }),

  CHART_FILTER_SUCCESS: (_, { response }) => ({ animalChart: response }),
  GET_CALVING_COWS_SUCCESS: (_, calvingCows) => ({ calvingCows }),
  GET_CALVING_COWS_FAILURE: () => ({ calvingCows: [] }),
  GET_ACTIVITY_TRACKER_SUCCESS: (_, activityTracker) => ({ activityTracker }),
  GET_ACTIVITY_TRACKER_FAILURE: () => ({ activityTracker: [] }),
  GET_ACTIVITY_ALERT_SUCCESS: (_, activityAlerts) => ({ activityAlerts }),
  GET_ACTIVITY_ALERT_FAILURE: () => ({ activityAlerts: [] }),

  LOGOUT_SUCCESS: () => ({ ...initial, animalFilters: setEmptyFiltersToNull(animalFilters, {}) }),
});
