import { statusIds } from '@/constants/animals';
import { saleManagementActivity } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import { clearedPastureAndGroupColumns } from '../mechanism/animalChanges';
import {
  type Activity,
  type AnimalReference,
  createActivityKind,
} from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero } from '../mechanism/dateConversion';
import { financeAgentReference, getFinanceAgentIdForRequest } from '../mechanism/recordReferences';

interface SoldAnimal extends AnimalReference {
  date: DateValue;
  /** The sale price of the animal as text without thousands separators, such as "1250.5". */
  salePrice: string;
}

interface Sale extends Activity<SoldAnimal> {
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

export const sale = createActivityKind<typeof saleManagementActivity, Sale, PulledSale>({
  name: 'sale',
  table: saleManagementActivity,
  endpoint: 'ADD_SALE_MANAGEMENT_ACTIVITY',
  responseKey: 'activitySale',
  references: [financeAgentReference],
  row: ({ soldTo, priceUnitId, financeAgentId, financeAgentLocalId }, { date, salePrice }) => ({
    movementDate: toMillisecondsOrZero(date),
    paymentDate: toMillisecondsOrZero(date),
    salePrice,
    cost: Number(salePrice),
    soldTo,
    priceUnitId,
    financeAgentId,
    financeAgentLocalId,
  }),
  fromPulled: ({ saleDate, salePrice, cost, paymentDate, financeAgentId }, record) => ({
    movementDate: toMillisecondsOrZero(saleDate),
    paymentDate: toMillisecondsOrZero(paymentDate) || null,
    salePrice: Number(salePrice) ? String(salePrice) : '',
    cost,
    soldTo: record.soldTo as string | undefined,
    financeAgentId,
  }),
  body: (first, rows) => ({
    animals: rows.map(({ animalServerId, movementDate, cost }) => ({
      saleDate: timestampToUtcText(movementDate),
      animalId: animalServerId,
      cost,
      paymentDate: timestampToUtcText(movementDate),
      financeAgentId: getFinanceAgentIdForRequest(first) ?? 0,
    })),
    activityPerformanceDate: timestampToUtcText(first.activityDate),
    priceUnitId: first.priceUnitId,
  }),
  removesAnimals: true,
  analyticsProperties: ({ animals, soldTo }) => ({
    Price: animals.map(({ salePrice }) => salePrice),
    'Sold To': soldTo,
    'Activity Animal': animals.map(({ visualId }) => visualId),
    'Sold Date': animals.map(({ date }) => date),
  }),
  changesOnAnimal: () => ({
    animalStatusId: statusIds.Sold,
    animalStatus: 'Sold',
    ...clearedPastureAndGroupColumns,
  }),
});
