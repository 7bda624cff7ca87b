import { assertFilter, type PickerFilters, pickerFilters } from '../filters';
import { append, uniqueBySvId } from '../lists';
import type { Animal, EntityType, Task, TaskDetails } from '../rows';
import { createSlice } from '../slice';

interface CalendarState {
  /** What the event form offers to link a task to. */
  animalList: Animal[];
  entityType: EntityType[];
  calendarList: Task[];
  /** The animals and people of the task that is being looked at. */
  eventList: TaskDetails;
  dashboardTaskWidget: Task[];
  animalFilters: PickerFilters;
}

const initial: CalendarState = {
  animalList: [],
  entityType: [],
  calendarList: [],
  eventList: {},
  dashboardTaskWidget: [],
  animalFilters: pickerFilters,
};

const noDetails = () => ({ eventList: {} });

export const calendarReducer = createSlice(initial, {
  GET_ALL_CALENDAR_SUCCESS: (_, { data }) => ({ calendarList: data }),
  GET_DASHBOARD_TASK_WIDGET_SUCCESS: (_, { data }) => ({ dashboardTaskWidget: data }),
  GET_MORE_ITEM_DETAIL_REQUEST: noDetails,
  GET_MORE_ITEM_DETAIL_SUCCESS: (_, eventList) => ({ eventList }),
  GET_MORE_ITEM_DETAIL_FAILURE: noDetails,

  GET_ENTITY_TYPE: ({ entityType }, { data = entityType }) => ({ entityType: data }),
  GET_ALL_ANIMAL_SUCCESS: ({ animalList }, { data }) => ({
    animalList: uniqueBySvId(append(animalList, data)),
  }),
  RESET_ANIMALS_LIST: () => ({ animalList: [] }),
  ASSERT_FILTERS: (_, given) => ({ animalFilters: assertFilter(pickerFilters, given) }),

  LOGOUT_SUCCESS: () => ({ ...initial, animalFilters: assertFilter(pickerFilters, {}) }),
});
