import { isOnline } from '@/services/http/client';
import { asyncAction } from '@/store/asyncAction';
import { dashboardLatestActivities } from './history';
import {
  addNewMaintenanceType,
  getMaintenanceType,
  pullMaintenanceTypes,
} from './maintenanceTypes';

/** Returns the types of pasture maintenance. Pulls them first if the device is online. */
export const getActivityMaintenanceType = asyncAction('GET_PASTURE_MAINTENANCE_TYPE', async () => {
  if (await isOnline()) await pullMaintenanceTypes();
  return getMaintenanceType();
});

export const addMaintenanceType = asyncAction(
  'ADD_PASTURE_MAINTENANCE_TYPE',
  addNewMaintenanceType,
);

export const getDashboardLatestActivities = asyncAction(
  'GET_DASHBOARD_LATEST_ACTIVITIES',
  dashboardLatestActivities,
);

/** Shows a message that an activity was saved. */
export const performActivities = asyncAction(
  'GET_PERFORM_ACTIVITY',
  async (message: string) => message,
  {
    success: (message) => message,
  },
);
