import { isOnline } from '@/services/http/client';
import { asyncAction } from '@/store/asyncAction';
import { dashboardLatestActivities } from './history';
import {
  addNewMaintenanceType,
  getMaintenanceType,
  pullMaintenanceTypes,
} from './maintenanceTypes';

/** What screens start and the store shows. Saving an activity is its kind's own: `weaning.save`. */

/** Fresh from the back end where it can be asked, else as the phone has them. */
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

/** Announces a performed activity. */
export const performActivities = asyncAction(
  'GET_PERFORM_ACTIVITY',
  async (message: string) => message,
  {
    success: (message) => message,
  },
);
