import { ne } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { database } from '@/database/database';
import { maintenanceType } from '@/database/tables/listsAndForms';
import { api } from '@/services/api';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import { isSameName, sortValuesByName } from '@/utils/texts';
import { createPush } from '../shared/createPush';
import { createUnpagedChangesPull } from '../shared/pullUnpaged';
import { NO_SERVER_ID } from '../shared/serverIds';
import { toNamedRecordColumns } from '../shared/serverRecordsToRows';

export const MaintenanceTypeManager = createTableManager(maintenanceType);

export const pullMaintenanceTypes = createUnpagedChangesPull(
  MaintenanceTypeManager,
  api.GET_MAINTENANCE_TYPES,
  toNamedRecordColumns,
);

export const maintenanceTypePush = {
  push: createPush({
    name: 'new maintenance types',
    describe: ({ name }) => ({ what: 'MAINTENANCE_TYPE', which: [name ?? ''] }),
    pending: () => MaintenanceTypeManager.pending(),
    async send({ id, name, description }) {
      // The server may already have a maintenance type with this name. Either another user has
      // added it, or an earlier request from this device has added it but the response was lost.
      await pullMaintenanceTypes();
      const accepted = await MaintenanceTypeManager.where(ne(maintenanceType.sv_id, NO_SERVER_ID));
      const existing = accepted.find((type) => isSameName(type.name, name ?? ''));
      const serverType =
        existing ??
        toNamedRecordColumns(
          requireSuccess(await api.ADD_MAINTENANCE_TYPE({ name, description })).result,
        );
      return (writer) => MaintenanceTypeManager.storeServerIds(writer, [{ ...serverType, id }]);
    },
  }),
  unsent: () => MaintenanceTypeManager.pending(),
};

/**
 * Adds a type of pasture maintenance and tries to send it to the server. If the device is offline,
 * the next sync sends it.
 */
export async function addNewMaintenanceType(type: { name: string; description: string }) {
  const now = Date.now();
  const [added] = await database.write((writer) =>
    MaintenanceTypeManager.insert(writer, [{ ...type, created_at: now, updated_at: now }]),
  );
  await maintenanceTypePush.push();
  return added && MaintenanceTypeManager.byLocalId(added.id);
}

export const addMaintenanceType = createAsyncAction(
  'ADD_PASTURE_MAINTENANCE_TYPE',
  addNewMaintenanceType,
);

export const getMaintenanceType = async () => sortValuesByName(await MaintenanceTypeManager.all());

/** Returns the types of pasture maintenance. Pulls them first if the device is online. */
export const getActivityMaintenanceType = createAsyncAction(
  'GET_PASTURE_MAINTENANCE_TYPE',
  async () => {
    if (await isOnline()) await pullMaintenanceTypes();
    return getMaintenanceType();
  },
);
