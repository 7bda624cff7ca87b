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
import { createSlice, load, reload, take } from '../slice';

interface AnimalState {
  loading: boolean;
  getAnimalLoader: boolean;
  addAnimalLoader: boolean;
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
  loading: false,
  getAnimalLoader: false,
  addAnimalLoader: false,
  animals: [],
  animal: [],
  animalChart: [],
  isMultiSelect: false,
  selectedAnimalList: [],
  shouldPreserveAnimals: false,
  selectedPastureList: [],
  earTagColors: [],
  calvingCows: [],
  activityTracker: [],
  activityAlerts: [],
  dashboardActivity: false,
  updateAnimal: false,
  animalFilters,
};

export const animalReducer = createSlice(
  initial,
  load('ADD_PASTURE', 'loading'),
  load('GET_RANCH', 'loading'),
  load('ADD_RANCH', 'loading'),
  load('ADD_ANIMAL', ['loading', 'addAnimalLoader'], (state, { animal }) => ({
    animal: append(state.animal, animal),
  })),
  load('UPDATE_ANIMAL', ['loading', 'addAnimalLoader'], () => ({ updateAnimal: true })),
  load('GET_FILTERED_ANIMALS', ['loading', 'getAnimalLoader'], (state, { animals }) => ({
    animals: append(state.animals, animals),
    animal: [],
  })),
  load('CHART_FILTER', 'loading', (_, { response }) => ({ animalChart: response })),
  load('GET_CALVING_COWS', 'loading', (_, calvingCows) => ({ calvingCows }), { calvingCows: [] }),
  load('GET_ACTIVITY_TRACKER', 'loading', (_, activityTracker) => ({ activityTracker }), {
    activityTracker: [],
  }),
  load('GET_ACTIVITY_ALERT', 'loading', (_, activityAlerts) => ({ activityAlerts }), {
    activityAlerts: [],
  }),
  load('GET_EAR_TAG_COLOR', 'loading', (_, { earTagColor }) => ({ earTagColors: earTagColor }), {
    earTagColors: [],
  }),
  load('GET_MOST_RECENT_ANIMAL', 'loading', (_, mostRecentAnimal) => ({ mostRecentAnimal }), {
    mostRecentAnimal: undefined,
  }),
  load('GET_SELECTED_ANIMAL_GROUP', [], (_, group) => ({ selectedAnimalGroupData: group }), {
    selectedAnimalGroupData: undefined,
  }),
  reload({ EAR_TAG_COLOR: 'earTagColors' }, 'loading'),
  {
    // Whoever opens another group must not see the one before.
    GET_SELECTED_ANIMAL_GROUP_REQUEST: () => ({ selectedAnimalGroupData: undefined }),

    UPDATE_ANIMAL_RESET: () => ({ updateAnimal: false }),
    RESET_ANIMALS_LIST: () => ({ animals: [], getAnimalLoader: false, updateAnimal: false }),

    MULTI_SELECT_ANIMAL: take('isMultiSelect'),
    ASSERT_ANIMAL_LIST: take('selectedAnimalList'),
    RESET_ANIMAL_LIST: () => ({ selectedAnimalList: [] }),
    ASSERT_PRESERVE_ANIMAL_LIST: take('shouldPreserveAnimals'),
    RESET_PRESERVE_ANIMAL_LIST: () => ({ shouldPreserveAnimals: false }),
    ASSERT_PASTURE_LIST: take('selectedPastureList'),
    RESET_PASTURE_LIST: () => ({ selectedPastureList: [] }),
    ACTIVITY_DASHBOARD_FLAG: take('dashboardActivity'),

    ASSERT_FILTERS: (_, given) => ({
      animalFilters: assertFilter(animalFilters, given),
    }),
    RESET_FILTERS: () => ({ animalFilters }),
    LOGOUT_SUCCESS: () => ({ ...initial, animalFilters: assertFilter(animalFilters, {}) }),
  },
);
