import { sql } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { maintenanceType } from '@/database/tables/lists';
import { api } from '@/services/api';
import { isOnline } from '@/services/http/client';
import { describedRow } from '../shared/described';
import { keep } from '../shared/keep';
import { pullChanges } from '../shared/pullChanges';

export const MaintenanceTypeManager = tableManager(maintenanceType);

export const getMaintenanceType = () => MaintenanceTypeManager.find(sql`ORDER BY lower(name)`);

export const pullMaintenanceTypes = pullChanges(
  MaintenanceTypeManager,
  api.GET_MAINTENANCE_TYPES,
  describedRow,
);

/**
 * Adds a type to the ranch's list. Nothing when offline: a maintenance names its type by the back
 * end's number, so a type without one would be lost from it.
 */
export async function addNewMaintenanceType(type: { name: string; description: string }) {
  if (!(await isOnline())) return undefined;
  const { result } = await keep(api.ADD_MAINTENANCE_TYPE(type), (writer, made) =>
    MaintenanceTypeManager.storePulled(writer, [describedRow(made)]),
  );
  return MaintenanceTypeManager.byServerId(result.id);
}
