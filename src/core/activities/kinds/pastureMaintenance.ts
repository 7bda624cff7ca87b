import { pastureMaintenance as maintenances } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { activityKind, type PastureActivity } from '../mechanism/activityKind';
import { instant, utc } from '../mechanism/dates';
import { financeAgent, financeAgentIn, type Reference } from '../mechanism/references';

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

export const pastureMaintenance = activityKind<
  typeof maintenances,
  PastureMaintenance,
  PulledMaintenance
>({
  name: 'pastureMaintenance',
  table: maintenances,
  endpoint: 'ADD_PASTURE_MAINTENANCE_ACTIVITY',
  pulled: 'pastureMaintenance',
  references: [financeAgent, type],
  row: (activity) => ({
    userId: activity.userId,
    activityContactId: activity.activityContactId,
    maintenanceTypeId: activity.maintenanceTypeId,
    maintenanceTypeLocalId: activity.maintenanceTypeLocalId,
    maintenanceStartDate: instant(activity.maintenanceStartDate),
    maintenanceEndDate: instant(activity.maintenanceEndDate),
    paymentDate: instant(activity.paymentDate),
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
    maintenanceStartDate: instant(own.maintenanceStartDate),
    maintenanceEndDate: instant(own.maintenanceEndDate),
    paymentDate: instant(own.paymentDate),
    financeAgentId: own.financeAgentId,
    maintenanceCost: own.cost ?? 0,
  }),
  body: (first, rows) => ({
    pastures: rows.map(({ pastureId }) => pastureId),
    activityContactId: first.activityContactId,
    activityType: first.activityType,
    activityTypeId: first.activityTypeId,
    maintenanceStartDate: utc(first.maintenanceStartDate),
    maintenanceEndDate: utc(first.maintenanceEndDate),
    maintenanceTypeId: first.maintenanceTypeId,
    paymentDate: utc(first.paymentDate),
    activityPerformanceDate: utc(first.activityDate),
    priceUnitId: first.priceUnitId,
    cost: first.maintenanceCost,
    financeAgentId: financeAgentIn(first),
  }),
});
