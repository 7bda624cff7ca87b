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

export const animalReducer = createSlice(
  initial,
  load('ADD_PASTURE', { flag: 'loading' }),
  load('GET_RANCH', { flag: 'loading' }),
  load('ADD_RANCH', { flag: 'loading' }),
  load('ADD_ANIMAL', {
    flag: ['loading', 'addAnimalLoader'],
    into: 'animal',
    from: 'animal',
    joins: append,
  }),
  load('UPDATE_ANIMAL', { flag: ['loading', 'addAnimalLoader'] }),
  load('GET_FILTERED_ANIMALS', { flag: ['loading', 'getAnimalLoader'] }),
  load('CHART_FILTER', { flag: 'loading', into: 'animalChart', from: 'response' }),
  load('GET_CALVING_COWS', { flag: 'loading', into: 'calvingCows', failed: [] }),
  load('GET_ACTIVITY_TRACKER', { flag: 'loading', into: 'activityTracker', failed: [] }),
  load('GET_ACTIVITY_ALERT', { flag: 'loading', into: 'activityAlerts', failed: [] }),
  load('GET_EAR_TAG_COLOR', {
    flag: 'loading',
    into: 'earTagColors',
    from: 'earTagColor',
    failed: [],
  }),
  load('GET_MOST_RECENT_ANIMAL', { flag: 'loading', into: 'mostRecentAnimal', failed: null }),
  load('GET_SELECTED_ANIMAL_GROUP', {
    flag: 'loading',
    quiet: true,
    into: 'selectedAnimalGroupData',
    failed: null,
  }),
  load('ASSERT_NEW_PASTURE_LIST', { flag: 'loading', into: 'selectedPastureData', failed: [] }),
  load('GET_SELECTED_GROUP', { flag: 'loading', into: 'selectedGroupData', failed: [] }),
  reload({ EAR_TAG_COLOR: 'earTagColors' }, 'loading'),
  {
    GET_FILTERED_ANIMALS_SUCCESS: (
      { animals },
      payload: { animals?: ListedAnimal[] } | undefined,
    ) => ({
      loading: false,
      getAnimalLoader: false,
      animals: append(animals, payload?.animals ?? []),
      animal: [],
    }),
    UPDATE_ANIMAL_SUCCESS: () => ({ loading: false, addAnimalLoader: false, updateAnimal: true }),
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

    ASSERT_FILTERS: (_, given?: Partial<AnimalFilters>) => ({
      animalFilters: assertFilter(animalFilters, given),
    }),
    RESET_FILTERS: () => ({ animalFilters }),
    LOGOUT_SUCCESS: () => ({ ...initial, animalFilters: assertFilter(animalFilters, {}) }),
  },
);
