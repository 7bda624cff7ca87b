import { statusIds } from '@/constants/ids';
import { saleManagementActivity } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { type Activity, activityKind, type Subject } from '../mechanism/activityKind';
import { instant, utc } from '../mechanism/dates';
import { financeAgent, financeAgentIn } from '../mechanism/references';
import { gone } from './gone';

interface Sold extends Subject {
  date: DateValue;
  /** In plain digits. */
  salePrice: string;
}

interface Sale extends Activity<Sold> {
  soldTo?: string;
  priceUnitId: number;
  financeAgentId: number;
  financeAgentLocalId: string;
}

interface PulledSale {
  saleDate: string;
  salePrice: number | string | null;
  cost: number | null;
  paymentDate: string | null;
  financeAgentId: number | null;
}

export const sale = activityKind<typeof saleManagementActivity, Sale, PulledSale>({
  name: 'sale',
  table: saleManagementActivity,
  endpoint: 'ADD_SALE_MANAGEMENT_ACTIVITY',
  pulled: 'activitySale',
  references: [financeAgent],
  row: ({ soldTo, priceUnitId, financeAgentId, financeAgentLocalId }, { date, salePrice }) => ({
    movementDate: instant(date),
    paymentDate: instant(date),
    salePrice,
    cost: Number(salePrice),
    soldTo,
    priceUnitId,
    financeAgentId,
    financeAgentLocalId,
  }),
  fromPulled: ({ saleDate, salePrice, cost, paymentDate, financeAgentId }, record) => ({
    movementDate: instant(saleDate),
    paymentDate: instant(paymentDate) || null,
    salePrice: Number(salePrice) ? String(salePrice) : '',
    cost,
    soldTo: record.soldTo as string | undefined,
    financeAgentId,
  }),
  body: (first, rows) => ({
    animals: rows.map(({ animalServerId, movementDate, cost }) => ({
      saleDate: utc(movementDate),
      animalId: animalServerId,
      cost,
      paymentDate: utc(movementDate),
      financeAgentId: financeAgentIn(first) ?? 0,
    })),
    activityPerformanceDate: utc(first.activityDate),
    priceUnitId: first.priceUnitId,
  }),
  leavesTasks: true,
  told: ({ animals, soldTo }) => ({
    Price: animals.map(({ salePrice }) => salePrice),
    'Sold To': soldTo,
    'Activity Animal': animals.map(({ visualId }) => visualId),
    'Sold Date': animals.map(({ date }) => date),
  }),
  effect: () => ({ animalStatusId: statusIds.Sold, animalStatus: 'Sold', ...gone }),
});
