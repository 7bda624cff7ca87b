import { inArray } from 'drizzle-orm';
import type { ListKind } from '@/constants/choiceLists';
import { enums } from '@/database/tables/listsAndForms';
import { GroupManager } from '../../groups/tableManager';
import { ListValueManager } from '../../lists/tableManagers';
import { PastureManager } from '../../pastures/tableManager';
import { WorkerManager } from '../../workers/tableManager';
import { MaintenanceTypeManager } from '../pastureMaintenanceTypes';
import type { CurrentRecordNames } from './activityTexts';

const lists: ListKind[] = [
  'ActivityPurpose',
  'DeathCause',
  'UdderScore',
  'BirthingEase',
  'SemenContainer',
];

const createNameLookup = <Row extends { sv_id: number | null }>(
  rows: Row[],
  nameOf: (row: Row) => string | null,
) => {
  const names = new Map(rows.map((row) => [row.sv_id, nameOf(row) ?? undefined]));
  return (id: number | null) => (id ? names.get(id) : undefined);
};

/** Reads the current names of all records that activities refer to, including deleted records. */
export async function getCurrentRecordNames(): Promise<CurrentRecordNames> {
  const [pastures, groups, workers, types, values] = await Promise.all([
    PastureManager.all(),
    GroupManager.all(),
    WorkerManager.all(),
    MaintenanceTypeManager.all(),
    ListValueManager.where(inArray(enums.entityType, lists)),
  ]);
  const typeNames = new Map(
    types.flatMap(({ id, sv_id, name }) => [id, sv_id].map((key) => [key, name ?? undefined])),
  );
  return {
    pasture: createNameLookup(pastures, ({ name }) => name),
    group: createNameLookup(groups, ({ name }) => name),
    worker: createNameLookup(workers, ({ fullName }) => fullName),
    maintenanceType: (id) => (id ? typeNames.get(id) : undefined),
    listValue: (kind, id) =>
      id
        ? values.find(
            (value) => value.entityType === kind && (value.id === id || value.sv_id === Number(id)),
          )?.name
        : undefined,
  };
}
