import { BREEDING_STATUS_EXPOSED } from '@/constants/serverIds';
import { breedingMovement } from '@/database/tables/activities';
import { type DateValue, getDate, getOnlyDate } from '@/utils/dates';
import { parseJsonOr } from '@/utils/parseJsonOr';
import { type Activity, createActivityKind } from '../mechanism/createActivityKind';
import {
  financeAgentForRequest,
  financeAgentReference,
  listValueForRequest,
  listValueReference,
} from '../mechanism/references';

interface Breeding extends Activity {
  breedingDate: DateValue;
  breedingMethodId: number;
  breedingMethod: string;
  /** The end of a breeding that took longer than a day. */
  endDate?: DateValue;
  technicianName?: string;
  donorCow?: number;
  donorCowVisualId?: string;
  /** The bulls used, by the back end's numbers, and their tags. */
  bull: number[];
  bullVisualId: string[];
  semenContainerId?: string;
  semenContainer?: string;
  /** Each animal's share. */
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

/** A list as its column holds it. */
const listText = (list: unknown[] | null | undefined) => (list?.length ? JSON.stringify(list) : '');

/** Only days travel. An evening would be sent as the next day after a journey east. */
const day = (date: DateValue) => getDate(date ?? null).getTime() || 0;

const dayOrNone = (time: number | null) => (time ? getOnlyDate(time) : null);

export const breeding = createActivityKind<typeof breedingMovement, Breeding, PulledBreeding>({
  name: 'breeding',
  table: breedingMovement,
  endpoint: 'ADD_BREEDING_ACTIVITY',
  responseKey: 'breedingResponse',
  references: [listValueReference('semenContainerId'), financeAgentReference],
  row: (activity) => ({
    activityDate: day(activity.activityDate),
    movementDate: day(activity.breedingDate),
    breedingMethodId: activity.breedingMethodId,
    breedingMethod: activity.breedingMethod,
    endDate: day(activity.endDate),
    technicianName: activity.technicianName,
    donorCow: activity.donorCow,
    donorCowVisualId: activity.donorCowVisualId,
    bull: listText(activity.bull),
    bullVisualId: listText(activity.bullVisualId),
    semenContainerId: activity.semenContainerId,
    semenContainer: activity.semenContainer,
    cost: activity.cost,
    paymentDate: day(activity.paymentDate) || null,
    priceUnitId: activity.priceUnitId,
    financeAgentId: activity.financeAgentId,
    financeAgentLocalId: activity.financeAgentLocalId,
  }),
  fromPulled: (own) => ({
    movementDate: day(own.checkDate),
    breedingMethodId: own.breedingMethodId ?? 0,
    breedingMethod: own.breedingMethod ?? '',
    beedingActivityId: own.beedingActivityId ?? 0,
    endDate: day(own.endDate),
    technicianName: own.technicianName ?? '',
    donorCow: own.donorCow?.animalId,
    donorCowVisualId: own.donorCow?.visualId,
    bull: listText(own.bulls?.map(({ animalId }) => animalId)),
    bullVisualId: listText(own.bulls?.map(({ visualId }) => visualId)),
    semenContainerId: String(own.semenContainerId || ''),
    semenContainer: own.semenContainer,
    financeAgentId: own.financeAgentId,
    cost: own.cost,
    paymentDate: day(own.paymentDate) || null,
  }),
  body: (first, rows) => ({
    breedingDate: getOnlyDate(first.movementDate),
    animals: rows.map(({ animalServerId }) => animalServerId),
    breedingMethodId: first.breedingMethodId || null,
    bull: parseJsonOr<number[] | null>(first.bull, null),
    donorCow: first.donorCow || null,
    endDate: dayOrNone(first.endDate),
    technicianName: first.technicianName || null,
    semenContainerId: listValueForRequest(first.semenContainerId),
    cost: first.cost,
    priceUnitId: first.priceUnitId,
    paymentDate: dayOrNone(first.paymentDate),
    financeAgentId: financeAgentForRequest(first),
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
