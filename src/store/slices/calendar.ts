import type { EntityType, Task } from '../rows';
import { createSlice } from '../slice';

interface CalendarState {
  entityType: EntityType[];
  dashboardTaskWidget: Task[];
}

const initial: CalendarState = {
  entityType: [],
  dashboardTaskWidget: [],
};

export const calendarReducer = createSlice(initial, {
  GET_DASHBOARD_TASK_WIDGET_SUCCESS: (_, { data }) => ({ dashboardTaskWidget: data }),
  GET_ENTITY_TYPE: ({ entityType }, { data = entityType }) => ({ entityType: data }),

  LOGOUT_SUCCESS: () => initial,
});
