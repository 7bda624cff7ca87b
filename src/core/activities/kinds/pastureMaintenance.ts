import { pastureMaintenance as maintenances } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { createActivityKind, type PastureActivity } from '../mechanism/createActivityKind';
import { toTimestamp, toUtcText } from '../mechanism/dateConversion';
import {
  financeAgentForRequest,
  financeAgentReference,
  type Reference,
} from '../mechanism/references';

interface PastureMaintenance extends PastureActivity {
  maintenanceTypeId: number;
  maintenanceTypeLocalId?: string;
  maintenanceStartDate: DateValue;
  maintenanceEndDate: DateValue;
  paymentDate: DateValue;
  /** Each pasture's share. */
  maintenanceCost: number;
  priceUnitId: number;
  /** Who was paid. */
  financeAgentId: number;
  financeAgentLocalId: string;
  /** The worker who did it. */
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

interface OfType {
  maintenanceTypeId: number;
  maintenanceTypeLocalId: string | null;
}

const type: Reference<OfType> = ({ maintenanceTypeId, maintenanceTypeLocalId }, serverId) => ({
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
  references: [financeAgentReference, type],
  row: (activity) => ({
    userId: activity.userId,
    activityContactId: activity.activityContactId,
    maintenanceTypeId: activity.maintenanceTypeId,
    maintenanceTypeLocalId: activity.maintenanceTypeLocalId,
    maintenanceStartDate: toTimestamp(activity.maintenanceStartDate),
    maintenanceEndDate: toTimestamp(activity.maintenanceEndDate),
    paymentDate: toTimestamp(activity.paymentDate),
    maintenanceCost: activity.maintenanceCost,
    priceUnitId: activity.priceUnitId,
    financeAgentId: activity.financeAgentId,
    financeAgentLocalId: activity.financeAgentLocalId,
  }),
  fromPulled: (own, record) => ({
    userId: record.userId as number,
    pastureId: own.pastureId,
    activityContactId: own.activityContactId ?? 0,
    maintenanceTypeId: own.maintenanceTypeId ?? 0,
    maintenanceStartDate: toTimestamp(own.maintenanceStartDate),
    maintenanceEndDate: toTimestamp(own.maintenanceEndDate),
    paymentDate: toTimestamp(own.paymentDate),
    financeAgentId: own.financeAgentId,
    maintenanceCost: own.cost ?? 0,
  }),
  body: (first, rows) => ({
    pastures: rows.map(({ pastureId }) => pastureId),
    activityContactId: first.activityContactId,
    activityType: first.activityType,
    activityTypeId: first.activityTypeId,
    maintenanceStartDate: toUtcText(first.maintenanceStartDate),
    maintenanceEndDate: toUtcText(first.maintenanceEndDate),
    maintenanceTypeId: first.maintenanceTypeId,
    paymentDate: toUtcText(first.paymentDate),
    activityPerformanceDate: toUtcText(first.activityDate),
    priceUnitId: first.priceUnitId,
    cost: first.maintenanceCost,
    financeAgentId: financeAgentForRequest(first),
  }),
});
