import { isOnline } from '@/services/http/hasNetworkConnection';
import { createAsyncAction } from '@/store/asyncAction';
import { sortValuesByName } from '@/utils/texts';
import { MaintenanceTypeManager, pullMaintenanceTypes } from './pastureMaintenanceTypes';

export const getMaintenanceType = async () => sortValuesByName(await MaintenanceTypeManager.all());

/** Returns the types of pasture maintenance. Pulls them first if the device is online. */
export const getActivityMaintenanceType = createAsyncAction(
  'GET_PASTURE_MAINTENANCE_TYPE',
  async () => {
    if (await isOnline()) await pullMaintenanceTypes();
    return getMaintenanceType();
  },
);
