import { isOnline } from '@/services/http/client';
import { asyncAction } from '@/store/asyncAction';
import { getAllActivityType, pullActivityTypes } from './activityTypes';
import { dashboardLatestActivities } from './history';
import { updateLastSyncData } from './lastSync';
import {
  addNewMaintenanceType,
  getMaintenanceType,
  pullMaintenanceTypes,
} from './maintenanceTypes';

/** What screens start and the store shows. Saving an activity is its kind's own: `weaning.save`. */

/** Fresh from the back end where it can be asked, else as the phone has it. */
const upToDate =
  <Row>(pull: () => Promise<unknown>, read: () => Promise<Row[]>) =>
  async () => {
    if (await isOnline()) await pull();
    return read();
  };

export const getAllActivityTypes = asyncAction(
  'GET_ACTIVITY_TYPE',
  upToDate(pullActivityTypes, getAllActivityType),
);

export const getActivityMaintenanceType = asyncAction(
  'GET_PASTURE_MAINTENANCE_TYPE',
  upToDate(pullMaintenanceTypes, getMaintenanceType),
);

export const addMaintenanceType = asyncAction(
  'ADD_PASTURE_MAINTENANCE_TYPE',
  addNewMaintenanceType,
);

export const getDashboardLatestActivities = asyncAction(
  'GET_DASHBOARD_LATEST_ACTIVITIES',
  dashboardLatestActivities,
);

export const updateLastSync = asyncAction('ADD_LAST_SYNC', updateLastSyncData);

/** Announces a performed activity. */
export const performActivities = asyncAction(
  'GET_PERFORM_ACTIVITY',
  async (message: string) => message,
  {
    success: (message) => message,
  },
);
