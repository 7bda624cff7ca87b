import { sql } from 'drizzle-orm';
import { database } from '@/database/database';
import { tableManager } from '@/database/tableManager';
import { maintenanceType } from '@/database/tables/lists';
import { api } from '@/services/api';
import { isOnline } from '@/services/http/client';
import { accepted } from '@/services/http/envelope';
import type { MaintenanceTypeRecord } from '@/services/records';
import { sessionGuard } from '@/services/session/epoch';
import { getDateTimeToUtc } from '@/utils/dates';
import { pull } from '../shared/pull';
import { singleFlight } from '../shared/singleFlight';
import { instant } from './dates';

export const MaintenanceTypeManager = tableManager(maintenanceType);

const row = ({ id, name, description, createdOn, modifiedOn }: MaintenanceTypeRecord) => ({
  sv_id: id,
  name,
  description,
  created_at: instant(createdOn),
  updated_at: instant(modifiedOn),
});

export const getMaintenanceType = () => MaintenanceTypeManager.find(sql`ORDER BY lower(name)`);

export const pullMaintenanceTypes = singleFlight(() =>
  pull({
    key: 'maintenanceType',
    ask: (since) =>
      api.GET_MAINTENANCE_TYPES(since ? { ModifiedOn: getDateTimeToUtc(since.time) } : {}),
    read: ({ result, currentUtcDateTime }) => ({ items: result, stamp: currentUtcDateTime }),
    store: (writer, types) => MaintenanceTypeManager.storePulled(writer, types.map(row)),
  }),
);

/**
 * Adds a type to the ranch's list. Nothing when offline: a maintenance names its type by the back
 * end's number, so a type without one would be lost from it.
 */
export async function addNewMaintenanceType(type: { name: string; description: string }) {
  if (!(await isOnline())) return undefined;
  const stillSignedIn = sessionGuard();
  const { result } = accepted(await api.ADD_MAINTENANCE_TYPE(type));
  return database.write(async (writer) => {
    stillSignedIn();
    await MaintenanceTypeManager.storePulled(writer, [row(result)]);
    return MaintenanceTypeManager.byServerId(result.id, writer);
  });
}
