import { type AnimalFilters, animalFilters, assertFilter } from '../filters';
import { append } from '../lists';
import type {
  Animal,
  AnimalAlert,
  CalvingCow,
  CattleGroup,
  EarTagColor,
  HerdCount,
  ListedAnimal,
  Pasture,
  TrackedActivity,
} from '../rows';
import { createSlice } from '../slice';

interface AnimalState {
  /** A page of the herd list is on its way. */
  getAnimalLoader: boolean;
  /** The pages of the herd list, in the order in which they came. */
  animals: ListedAnimal[];
  /** What was added since the last page came. */
  animal: Animal[];
  /** The herd in numbers. */
  animalChart: HerdCount[];
  isMultiSelect: boolean;
  selectedAnimalList: Animal[];
  /** The herd list takes its selection up again when it is next shown. */
  shouldPreserveAnimals: boolean;
  selectedPastureList: Pasture[];
  /** The animals of the pasture and of the group that were opened last, and that group. */
  selectedPastureData: Animal[];
  selectedGroupData: Animal[];
  selectedAnimalGroupData?: CattleGroup;
  earTagColors: EarTagColor[];
  calvingCows: CalvingCow[];
  activityTracker: TrackedActivity[];
  activityAlerts: AnimalAlert[];
  mostRecentAnimal?: Animal;
  /** The activity was started from the dashboard. */
  dashboardActivity: boolean;
  /** An animal was changed, and nobody has taken note yet. */
  updateAnimal: boolean;
  animalFilters: AnimalFilters;
}

const initial: AnimalState = {
  getAnimalLoader: false,
  animals: [],
  animal: [],
  animalChart: [],
  isMultiSelect: false,
  selectedAnimalList: [],
  shouldPreserveAnimals: false,
  selectedPastureList: [],
  selectedPastureData: [],
  selectedGroupData: [],
  earTagColors: [],
  calvingCows: [],
  activityTracker: [],
  activityAlerts: [],
  dashboardActivity: false,
  updateAnimal: false,
  animalFilters,
};

export const animalReducer = createSlice(initial, {
  GET_FILTERED_ANIMALS_REQUEST: () => ({ getAnimalLoader: true }),
  GET_FILTERED_ANIMALS_SUCCESS: (state, { animals }) => ({
    getAnimalLoader: false,
    animals: append(state.animals, animals),
    animal: [],
  }),
  GET_FILTERED_ANIMALS_FAILURE: () => ({ getAnimalLoader: false }),
  RESET_ANIMALS_LIST: () => ({ animals: [], getAnimalLoader: false, updateAnimal: false }),
  ADD_ANIMAL_SUCCESS: (state, { animal }) => ({ animal: append(state.animal, animal) }),
  UPDATE_ANIMAL_SUCCESS: () => ({ updateAnimal: true }),
  UPDATE_ANIMAL_RESET: () => ({ updateAnimal: false }),

  ASSERT_FILTERS: (_, given) => ({ animalFilters: assertFilter(animalFilters, given) }),
  RESET_FILTERS: () => ({ animalFilters }),
  MULTI_SELECT_ANIMAL: (_, isMultiSelect) => ({ isMultiSelect }),
  ASSERT_ANIMAL_LIST: (_, animals) => ({ selectedAnimalList: animals }),
  RESET_ANIMAL_LIST: () => ({ selectedAnimalList: [] }),
  ASSERT_PRESERVE_ANIMAL_LIST: (_, preserve) => ({ shouldPreserveAnimals: preserve }),
  RESET_PRESERVE_ANIMAL_LIST: () => ({ shouldPreserveAnimals: false }),
  ASSERT_PASTURE_LIST: (_, pastures) => ({ selectedPastureList: pastures }),
  RESET_PASTURE_LIST: () => ({ selectedPastureList: [] }),

  ASSERT_NEW_PASTURE_LIST_SUCCESS: (_, animals) => ({ selectedPastureData: animals }),
  ASSERT_NEW_PASTURE_LIST_FAILURE: () => ({ selectedPastureData: [] }),
  GET_SELECTED_GROUP_SUCCESS: (_, animals) => ({ selectedGroupData: animals }),
  GET_SELECTED_GROUP_FAILURE: () => ({ selectedGroupData: [] }),
  GET_SELECTED_ANIMAL_GROUP_SUCCESS: (_, group) => ({ selectedAnimalGroupData: group }),
  GET_SELECTED_ANIMAL_GROUP_FAILURE: () => ({ selectedAnimalGroupData: undefined }),

  EAR_TAG_COLOR: ({ earTagColors }, { data = earTagColors }) => ({ earTagColors: data }),
  GET_EAR_TAG_COLOR_SUCCESS: (_, { earTagColor }) => ({ earTagColors: earTagColor }),
  GET_EAR_TAG_COLOR_FAILURE: () => ({ earTagColors: [] }),

  CHART_FILTER_SUCCESS: (_, { response }) => ({ animalChart: response }),
  GET_CALVING_COWS_SUCCESS: (_, calvingCows) => ({ calvingCows }),
  GET_CALVING_COWS_FAILURE: () => ({ calvingCows: [] }),
  GET_ACTIVITY_TRACKER_SUCCESS: (_, activityTracker) => ({ activityTracker }),
  GET_ACTIVITY_TRACKER_FAILURE: () => ({ activityTracker: [] }),
  GET_ACTIVITY_ALERT_SUCCESS: (_, activityAlerts) => ({ activityAlerts }),
  GET_ACTIVITY_ALERT_FAILURE: () => ({ activityAlerts: [] }),
  GET_MOST_RECENT_ANIMAL_SUCCESS: (_, mostRecentAnimal) => ({ mostRecentAnimal }),
  GET_MOST_RECENT_ANIMAL_FAILURE: () => ({ mostRecentAnimal: undefined }),
  ACTIVITY_DASHBOARD_FLAG: (_, dashboardActivity) => ({ dashboardActivity }),

  LOGOUT_SUCCESS: () => ({ ...initial, animalFilters: assertFilter(animalFilters, {}) }),
});
