import { breedingMovement } from '@/database/tables/activityTables';
import { getDate } from '@/utils/dateArithmetic';
import { getOnlyDate } from '@/utils/formatDatesForServer';
import type { DateValue } from '@/utils/parseDates';
import { parseJsonOr } from '@/utils/texts';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import {
  financeAgentReference,
  getFinanceAgentIdForRequest,
  getListValueIdForRequest,
  replaceListValueIdByServerId,
} from '../mechanism/recordReferences';

const BREEDING_STATUS_EXPOSED = { id: 2, name: 'Exposed' } as const;

interface Breeding extends Activity {
  breedingDate: DateValue;
  breedingMethodId: number;
  breedingMethod: string;
  /** The last day of a breeding that took several days. */
  endDate?: DateValue;
  technicianName?: string;
  donorCow?: number;
  donorCowVisualId?: string;
  /** Server ids of the bulls. The bulls' ear tags are in `bullVisualId`. */
  bull: number[];
  bullVisualId: string[];
  semenContainerId?: string;
  semenContainer?: string;
  /** The cost of the breeding per animal. */
  cost: number;
  paymentDate?: DateValue;
  priceUnitId: number;
  financeAgentId: number;
  financeAgentLocalId: string;
}

interface Mate {
  animalId: number;
  visualId: string;
}

interface PulledBreeding {
  checkDate: string;
  breedingMethodId: number | null;
  breedingMethod: string | null;
  beedingActivityId: number | null;
  endDate: string | null;
  technicianName: string | null;
  donorCow: Mate | null;
  bulls: Mate[] | null;
  semenContainerId: number | null;
  semenContainer: string | null;
  financeAgentId: number | null;
  cost: number | null;
  paymentDate: string | null;
}

/** Converts a list to JSON text for a database column. An empty list becomes an empty text. */
const toListText = (list: unknown[] | null | undefined) =>
  list?.length ? JSON.stringify(list) : '';

/**
 * Converts a date to noon of its day. The request contains only the day, in the time zone that the
 * device has when it sends the breeding. If the user has travelled east before that, an evening
 * could become the next day. Noon stays on the same day.
 */
const toNoon = (date: DateValue) => getDate(date ?? null).getTime() || 0;

const toDayText = (time: number | null) => (time ? getOnlyDate(time) : null);

export const breeding = createActivityKind<typeof breedingMovement, Breeding, PulledBreeding>({
  name: 'breeding',
  table: breedingMovement,
  endpoint: 'ADD_BREEDING_ACTIVITY',
  responseKey: 'breedingResponse',
  references: [replaceListValueIdByServerId('semenContainerId'), financeAgentReference],
  row: (activity) => ({
    activityDate: toNoon(activity.activityDate),
    movementDate: toNoon(activity.breedingDate),
    breedingMethodId: activity.breedingMethodId,
    breedingMethod: activity.breedingMethod,
    endDate: toNoon(activity.endDate),
    technicianName: activity.technicianName,
    donorCow: activity.donorCow,
    donorCowVisualId: activity.donorCowVisualId,
    bull: toListText(activity.bull),
    bullVisualId: toListText(activity.bullVisualId),
    semenContainerId: activity.semenContainerId,
    semenContainer: activity.semenContainer,
    cost: activity.cost,
    paymentDate: toNoon(activity.paymentDate) || null,
    priceUnitId: activity.priceUnitId,
    financeAgentId: activity.financeAgentId,
    financeAgentLocalId: activity.financeAgentLocalId,
  }),
  fromPulled: (pulled) => ({
    movementDate: toNoon(pulled.checkDate),
    breedingMethodId: pulled.breedingMethodId ?? 0,
    breedingMethod: pulled.breedingMethod ?? '',
    beedingActivityId: pulled.beedingActivityId ?? 0,
    endDate: toNoon(pulled.endDate),
    technicianName: pulled.technicianName ?? '',
    donorCow: pulled.donorCow?.animalId,
    donorCowVisualId: pulled.donorCow?.visualId,
    bull: toListText(pulled.bulls?.map(({ animalId }) => animalId)),
    bullVisualId: toListText(pulled.bulls?.map(({ visualId }) => visualId)),
    semenContainerId: String(pulled.semenContainerId || ''),
    semenContainer: pulled.semenContainer,
    financeAgentId: pulled.financeAgentId,
    cost: pulled.cost,
    paymentDate: toNoon(pulled.paymentDate) || null,
  }),
  body: (first, rows) => ({
    breedingDate: getOnlyDate(first.movementDate),
    animals: rows.map(({ animalServerId }) => animalServerId),
    breedingMethodId: first.breedingMethodId || null,
    bull: parseJsonOr<number[] | null>(first.bull, null),
    donorCow: first.donorCow || null,
    endDate: toDayText(first.endDate),
    technicianName: first.technicianName || null,
    semenContainerId: getListValueIdForRequest(first.semenContainerId),
    cost: first.cost,
    priceUnitId: first.priceUnitId,
    paymentDate: toDayText(first.paymentDate),
    financeAgentId: getFinanceAgentIdForRequest(first),
  }),
  analyticsProperties: (activity) => ({
    'Breeding Date': activity.breedingDate,
    'Breeding Method': activity.breedingMethod,
    'Breed Status': BREEDING_STATUS_EXPOSED.name,
    'Bull Name': activity.bullVisualId,
    'Breeding End Date': activity.endDate,
  }),
  changesOnAnimal: () => ({
    breedStatusId: BREEDING_STATUS_EXPOSED.id,
    breedStatusName: BREEDING_STATUS_EXPOSED.name,
    expectedCalvingDate: null,
  }),
});
