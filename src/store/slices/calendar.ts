import type { Operation } from '../actionTypes';
import { assertFilter, type PickerFilters, pickerFilters } from '../filters';
import { append, uniqueBySvId } from '../lists';
import type { Animal, CattleGroup, EntityType, Pasture, Task, TaskDetails } from '../rows';
import { createSlice, load, reload } from '../slice';

interface CalendarState {
  loading: boolean;
  /** What the event form offers to link a task to. */
  animalList: Animal[];
  groupList: CattleGroup[];
  pastureList: Pasture[];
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
  groupList: [],
  pastureList: [],
  entityType: [],
  calendarList: [],
  eventList: {},
  dashboardTaskWidget: [],
  eventDetailLoader: false,
  animalFilterLoader: false,
  addEventLoader: false,
  animalFilters: pickerFilters,
};

const list = (operation: Operation, into: keyof CalendarState) =>
  load<CalendarState>(operation, { flag: 'loading', into, from: 'data' });

export const calendarReducer = createSlice(
  initial,
  list('GET_ALL_PASTURE', 'pastureList'),
  list('GET_ALL_GROUP', 'groupList'),
  list('GET_ALL_CALENDAR', 'calendarList'),
  list('GET_ALL_ENTITY_TYPE', 'entityType'),
  list('GET_DASHBOARD_TASK_WIDGET', 'dashboardTaskWidget'),
  load('GET_ALL_ANIMAL', {
    flag: 'animalFilterLoader',
    into: 'animalList',
    from: 'data',
    joins: (held: Animal[], page: Animal[]) => uniqueBySvId(append(held, page)),
  }),
  load('GET_MORE_ITEM_DETAIL', { flag: 'eventDetailLoader', into: 'eventList', failed: {} }),
  load('ADD_NEW_EVENT', { flag: 'addEventLoader' }),
  reload({ GET_ENTITY_TYPE: 'entityType' }, 'loading'),
  {
    GET_MORE_ITEM_DETAIL_REQUEST: () => ({ eventDetailLoader: true, eventList: {} }),
    RESET_ANIMALS_LIST: () => ({ animalList: [] }),
    ASSERT_FILTERS: (_, given?: Partial<PickerFilters>) => ({
      animalFilters: assertFilter(pickerFilters, given),
    }),
    LOGOUT_SUCCESS: () => ({ ...initial, animalFilters: assertFilter(pickerFilters, {}) }),
  },
);
