import { type AnimalFilters, animalFilters, assertFilter } from '../filters';
import type {
  Animal,
  AnimalAlert,
  CalvingCow,
  CattleGroup,
  EarTagColor,
  HerdCount,
  Pasture,
  TrackedActivity,
} from '../rows';
import { createSlice, load, reload, take } from '../slice';

interface AnimalState {
  loading: boolean;
  addAnimalLoader: boolean;
  /** The herd in numbers. */
  animalChart: HerdCount[];
  selectedAnimalList: Animal[];
  selectedPastureList: Pasture[];
  selectedAnimalGroupData?: CattleGroup;
  earTagColors: EarTagColor[];
  calvingCows: CalvingCow[];
  activityTracker: TrackedActivity[];
  activityAlerts: AnimalAlert[];
  mostRecentAnimal?: Animal;
  animalFilters: AnimalFilters;
}

const initial: AnimalState = {
  loading: false,
  addAnimalLoader: false,
  animalChart: [],
  selectedAnimalList: [],
  selectedPastureList: [],
  earTagColors: [],
  calvingCows: [],
  activityTracker: [],
  activityAlerts: [],
  animalFilters,
};

export const animalReducer = createSlice(
  initial,
  load('ADD_PASTURE', 'loading'),
  load('GET_RANCH', 'loading'),
  load('ADD_RANCH', 'loading'),
  load('ADD_ANIMAL', ['loading', 'addAnimalLoader']),
  load('UPDATE_ANIMAL', ['loading', 'addAnimalLoader']),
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
    // Another group is being opened: don't show the one before.
    GET_SELECTED_ANIMAL_GROUP_REQUEST: () => ({ selectedAnimalGroupData: undefined }),

    ASSERT_ANIMAL_LIST: take('selectedAnimalList'),
    RESET_ANIMAL_LIST: () => ({ selectedAnimalList: [] }),
    ASSERT_PASTURE_LIST: take('selectedPastureList'),
    RESET_PASTURE_LIST: () => ({ selectedPastureList: [] }),

    ASSERT_FILTERS: (_, given) => ({
      animalFilters: assertFilter(animalFilters, given),
    }),
    RESET_FILTERS: () => ({ animalFilters }),
    LOGOUT_SUCCESS: () => ({ ...initial, animalFilters: assertFilter(animalFilters, {}) }),
  },
);
