import { pastureMaintenance as maintenances } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import { createActivityKind, type PastureActivity } from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero } from '../mechanism/dateConversion';
import {
  financeAgentReference,
  getFinanceAgentIdForRequest,
  type Reference,
} from '../mechanism/recordReferences';

interface PastureMaintenance extends PastureActivity {
  maintenanceTypeId: number;
  maintenanceTypeLocalId?: string;
  maintenanceStartDate: DateValue;
  maintenanceEndDate: DateValue;
  paymentDate: DateValue;
  /** The cost of the maintenance per pasture. */
  maintenanceCost: number;
  priceUnitId: number;
  /** The server id of the vendor who was paid for the maintenance. */
  financeAgentId: number;
  financeAgentLocalId: string;
  /** The server id of the worker who has done the maintenance. */
  activityContactId: number;
}

interface PulledMaintenance {
  pastureId: number;
  activityContactId: number | null;
  maintenanceTypeId: number | null;
  maintenanceStartDate: string | null;
  maintenanceEndDate: string | null;
  paymentDate: string | null;
  financeAgentId: number | null;
  cost: number | null;
}

interface WithMaintenanceType {
  maintenanceTypeId: number;
  maintenanceTypeLocalId: string | null;
}

const maintenanceTypeReference: Reference<WithMaintenanceType> = (
  { maintenanceTypeId, maintenanceTypeLocalId },
  serverId,
) => ({
  maintenanceTypeId:
    maintenanceTypeId ||
    (maintenanceTypeLocalId && serverId(maintenanceTypeLocalId)) ||
    maintenanceTypeId,
});

export const pastureMaintenance = createActivityKind<
  typeof maintenances,
  PastureMaintenance,
  PulledMaintenance
>({
  name: 'pastureMaintenance',
  table: maintenances,
  endpoint: 'ADD_PASTURE_MAINTENANCE_ACTIVITY',
  responseKey: 'pastureMaintenance',
  references: [financeAgentReference, maintenanceTypeReference],
  row: (activity) => ({
    userId: activity.userId,
    activityContactId: activity.activityContactId,
    maintenanceTypeId: activity.maintenanceTypeId,
    maintenanceTypeLocalId: activity.maintenanceTypeLocalId,
    maintenanceStartDate: toMillisecondsOrZero(activity.maintenanceStartDate),
    maintenanceEndDate: toMillisecondsOrZero(activity.maintenanceEndDate),
    paymentDate: toMillisecondsOrZero(activity.paymentDate),
    maintenanceCost: activity.maintenanceCost,
    priceUnitId: activity.priceUnitId,
    financeAgentId: activity.financeAgentId,
    financeAgentLocalId: activity.financeAgentLocalId,
  }),
  fromPulled: (pulled, record) => ({
    userId: record.userId as number,
    pastureId: pulled.pastureId,
    activityContactId: pulled.activityContactId ?? 0,
    maintenanceTypeId: pulled.maintenanceTypeId ?? 0,
    maintenanceStartDate: toMillisecondsOrZero(pulled.maintenanceStartDate),
    maintenanceEndDate: toMillisecondsOrZero(pulled.maintenanceEndDate),
    paymentDate: toMillisecondsOrZero(pulled.paymentDate),
    financeAgentId: pulled.financeAgentId,
    maintenanceCost: pulled.cost ?? 0,
  }),
  body: (first, rows) => ({
    pastures: rows.map(({ pastureId }) => pastureId),
    activityContactId: first.activityContactId,
    activityType: first.activityType,
    activityTypeId: first.activityTypeId,
    maintenanceStartDate: timestampToUtcText(first.maintenanceStartDate),
    maintenanceEndDate: timestampToUtcText(first.maintenanceEndDate),
    maintenanceTypeId: first.maintenanceTypeId,
    paymentDate: timestampToUtcText(first.paymentDate),
    activityPerformanceDate: timestampToUtcText(first.activityDate),
    priceUnitId: first.priceUnitId,
    cost: first.maintenanceCost,
    financeAgentId: getFinanceAgentIdForRequest(first),
  }),
});
