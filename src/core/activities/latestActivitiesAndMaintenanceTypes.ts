import { isOnline } from '@/services/http/httpClient';
import { createAsyncAction } from '@/store/asyncAction';
import { dashboardLatestActivities } from './activityHistory';
import {
  addNewMaintenanceType,
  getMaintenanceType,
  pullMaintenanceTypes,
} from './syncedMaintenanceTypes';

/** Returns the types of pasture maintenance. Pulls them first if the device is online. */
export const getActivityMaintenanceType = createAsyncAction(
  'GET_PASTURE_MAINTENANCE_TYPE',
  async () => {
    if (await isOnline()) await pullMaintenanceTypes();
    return getMaintenanceType();
  },
);

export const addMaintenanceType = createAsyncAction(
  'ADD_PASTURE_MAINTENANCE_TYPE',
  addNewMaintenanceType,
);

export const getDashboardLatestActivities = createAsyncAction(
  'GET_DASHBOARD_LATEST_ACTIVITIES',
  dashboardLatestActivities,
);

/** Shows a message that an activity was saved. */
export const performActivities = createAsyncAction(
  'GET_PERFORM_ACTIVITY',
  async (message: string) => message,
  {
    success: (message) => message,
  },
);
