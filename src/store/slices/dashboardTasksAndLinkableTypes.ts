import { createSliceReducer } from '../createSliceReducer';
import type { EntityType, Task } from '../recordTypes';

interface CalendarState {
  entityType: EntityType[];
  dashboardTaskWidget: Task[];
}

const initial: CalendarState = {
  entityType: [],
  dashboardTaskWidget: [],
};

export const calendarReducer = createSliceReducer(initial, {
  GET_DASHBOARD_TASK_WIDGET_SUCCESS: (_, { data }) => ({ dashboardTaskWidget: data }),
  GET_ENTITY_TYPE: ({ entityType }, { data = entityType }) => ({ entityType: data }),

  LOGOUT_SUCCESS: () => initial,
});
