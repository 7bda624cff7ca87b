import { PERFORM_OPERATIONS, type PerformOperation } from '../actionTypes';
import { append, uniqueBySvId } from '../lists';
import type { ActivityType, LatestActivity, MaintenanceType } from '../rows';
import { createSlice, load, reload } from '../slice';

interface ActivityState {
  /** An activity is being saved. */
  activityLoader: boolean;
  activityType: ActivityType[];
  latestActivities: LatestActivity[];
  maintenanceTypes: MaintenanceType[];
  /** Announces a performed activity; empty while there is nothing to say. */
  message: string;
}

const initial: ActivityState = {
  activityLoader: false,
  activityType: [],
  latestActivities: [],
  maintenanceTypes: [],
  message: '',
};

const silent = () => ({ message: '' });

export const activityReducer = createSlice(
  initial,
  ...PERFORM_OPERATIONS
    // Saving a replacement heifer is no news to the store.
    .filter((operation) => operation !== 'ADD_REPLACEMENT_HEIFER_ACTIVITY')
    .map((operation) => load<ActivityState, PerformOperation>(operation, 'activityLoader')),
  load('GET_DASHBOARD_LATEST_ACTIVITIES', [], (_, { data }) => ({ latestActivities: data }), {
    latestActivities: [],
  }),
  load('GET_PASTURE_MAINTENANCE_TYPE', [], (_, { data }) => ({ maintenanceTypes: data })),
  load('ADD_PASTURE_MAINTENANCE_TYPE', [], ({ maintenanceTypes }, { data }) => ({
    maintenanceTypes: append(maintenanceTypes, data),
  })),
  reload({
    ACTIVITIES_TYPE: 'activityType',
    PASTURE_MAINTENANCE_TYPE: 'maintenanceTypes',
  }),
  {
    GET_ACTIVITY_TYPE_REQUEST: () => ({ activityType: [] }),
    GET_ACTIVITY_TYPE_SUCCESS: (_, payload) => ({
      activityType: uniqueBySvId(payload?.data ?? []),
    }),
    GET_ACTIVITY_TYPE_FAILURE: () => ({ activityType: [] }),

    GET_PERFORM_ACTIVITY_REQUEST: silent,
    GET_PERFORM_ACTIVITY_SUCCESS: (_, message) => ({ message, activityLoader: false }),
    GET_PERFORM_ACTIVITY_FAILURE: silent,
    RESET_PERFORM_ACTIVITY_REQUEST: silent,
    LOGOUT_SUCCESS: () => initial,
  },
);
