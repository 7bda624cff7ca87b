import { ne } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { database } from '@/database/database';
import { maintenanceType } from '@/database/tables/listsAndForms';
import { api } from '@/services/api';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { OutcomeUnknownError, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import { isSameName, sortValuesByName } from '@/utils/texts';
import { createPush } from '../shared/createPush';
import { createUnpagedChangesPull } from '../shared/pullUnpaged';
import { NO_SERVER_ID } from '../shared/serverIds';
import { toNamedRecordColumns } from '../shared/serverRecordsToRows';
import { storeAcceptedChange } from '../shared/storeAcceptedChange';

export const MaintenanceTypeManager = createTableManager(maintenanceType);

export const pullMaintenanceTypes = createUnpagedChangesPull(
  MaintenanceTypeManager,
  api.GET_MAINTENANCE_TYPES,
  toNamedRecordColumns,
);

/**
 * Pulls the types and returns the one that has this name on the server. Either another user has
 * added it, or an earlier request from this device has added it but the response was lost.
 */
async function findTypeOnServer(name: string) {
  await pullMaintenanceTypes();
  const accepted = await MaintenanceTypeManager.where(ne(maintenanceType.sv_id, NO_SERVER_ID));
  return accepted.find((type) => isSameName(type.name, name));
}

export const maintenanceTypePush = {
  push: createPush({
    name: 'new maintenance types',
    describe: ({ name }) => ({ what: 'MAINTENANCE_TYPE', which: [name ?? ''] }),
    pending: () => MaintenanceTypeManager.pending(),
    async send({ id, name, description }) {
      const serverType =
        (await findTypeOnServer(name ?? '')) ??
        toNamedRecordColumns(
          requireSuccess(await api.ADD_MAINTENANCE_TYPE({ name, description })).result,
        );
      return (writer) => MaintenanceTypeManager.storeServerIds(writer, [{ ...serverType, id }]);
    },
  }),
  unsent: () => MaintenanceTypeManager.pending(),
};

/**
 * Adds a type of pasture maintenance. Throws if the server rejects it. Without a response from the
 * server, the type is only stored on the device, and the next sync sends it.
 */
export async function addNewMaintenanceType(type: { name: string; description: string }) {
  try {
    const existing = await findTypeOnServer(type.name);
    if (existing) return existing;
    const { result } = await storeAcceptedChange(api.ADD_MAINTENANCE_TYPE(type), (writer, record) =>
      MaintenanceTypeManager.storePulled(writer, [toNamedRecordColumns(record)]),
    );
    return await MaintenanceTypeManager.byServerId(result.id);
  } catch (error) {
    if (!(error instanceof OutcomeUnknownError)) throw error;
  }
  const now = Date.now();
  const [added] = await database.write((writer) =>
    MaintenanceTypeManager.insert(writer, [{ ...type, created_at: now, updated_at: now }]),
  );
  return added;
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
