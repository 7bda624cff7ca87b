import { createSliceReducer } from '../createSliceReducer';
import { appendRecords } from '../listUpdates';
import type { ActivityType, LatestActivity, MaintenanceType } from '../recordTypes';

interface ActivityState {
  activityType: ActivityType[];
  latestActivities: LatestActivity[];
  maintenanceTypes: MaintenanceType[];
  /** Message that an activity was saved. Empty if the app has no message to show. */
  message: string;
}

const initial: ActivityState = {
  activityType: [],
  latestActivities: [],
  maintenanceTypes: [],
  message: '',
};

const clearMessage = () => ({ message: '' });

export const activityReducer = createSliceReducer(initial, {
  ACTIVITIES_TYPE: ({ activityType }, { data = activityType }) => ({ activityType: data }),

  PASTURE_MAINTENANCE_TYPE: ({ maintenanceTypes }, { data = maintenanceTypes }) => ({
    maintenanceTypes: data,
  }),
  GET_PASTURE_MAINTENANCE_TYPE_SUCCESS: (_, { data }) => ({ maintenanceTypes: data }),
  ADD_PASTURE_MAINTENANCE_TYPE_SUCCESS: ({ maintenanceTypes }, { data }) => ({
    maintenanceTypes: appendRecords(maintenanceTypes, data),
  }),

  GET_DASHBOARD_LATEST_ACTIVITIES_SUCCESS: (_, { data }) => ({ latestActivities: data }),
  GET_DASHBOARD_LATEST_ACTIVITIES_FAILURE: () => ({ latestActivities: [] }),

  GET_PERFORM_ACTIVITY_REQUEST: clearMessage,
  GET_PERFORM_ACTIVITY_SUCCESS: (_, message) => ({ message }),
  GET_PERFORM_ACTIVITY_FAILURE: clearMessage,
  RESET_PERFORM_ACTIVITY_REQUEST: clearMessage,

  LOGOUT_SUCCESS: () => initial,
});
