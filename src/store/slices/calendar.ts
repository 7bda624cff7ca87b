import { assertFilter, type PickerFilters, pickerFilters } from '../filters';
import { append, uniqueBySvId } from '../lists';
import type { Animal, EntityType, Task, TaskDetails } from '../rows';
import { createSlice, load, reload } from '../slice';

interface CalendarState {
  loading: boolean;
  /** What the event form offers to link a task to. */
  animalList: Animal[];
  entityType: EntityType[];
  calendarList: Task[];
  /** The animals and people of the task that is being looked at. */
  eventList: TaskDetails;
  dashboardTaskWidget: Task[];
  eventDetailLoader: boolean;
  animalFilterLoader: boolean;
  addEventLoader: boolean;
  animalFilters: PickerFilters;
}

const initial: CalendarState = {
  loading: false,
  animalList: [],
  entityType: [],
  calendarList: [],
  eventList: {},
  dashboardTaskWidget: [],
  eventDetailLoader: false,
  animalFilterLoader: false,
  addEventLoader: false,
  animalFilters: pickerFilters,
};

export const calendarReducer = createSlice(
  initial,
  load('GET_ALL_CALENDAR', 'loading', (_, { data }) => ({ calendarList: data })),
  load('GET_DASHBOARD_TASK_WIDGET', 'loading', (_, { data }) => ({ dashboardTaskWidget: data })),
  load('GET_ALL_ANIMAL', 'animalFilterLoader', ({ animalList }, { data }) => ({
    animalList: uniqueBySvId(append(animalList, data)),
  })),
  load('GET_MORE_ITEM_DETAIL', 'eventDetailLoader', (_, eventList) => ({ eventList }), {
    eventList: {},
  }),
  load('ADD_NEW_EVENT', 'addEventLoader'),
  reload({ GET_ENTITY_TYPE: 'entityType' }, 'loading'),
  {
    GET_MORE_ITEM_DETAIL_REQUEST: () => ({ eventDetailLoader: true, eventList: {} }),
    RESET_ANIMALS_LIST: () => ({ animalList: [] }),
    ASSERT_FILTERS: (_, given) => ({
      animalFilters: assertFilter(pickerFilters, given),
    }),
    LOGOUT_SUCCESS: () => ({ ...initial, animalFilters: assertFilter(pickerFilters, {}) }),
  },
);
