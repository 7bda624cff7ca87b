import { promoteToBull as bulls, promoteToCow as cows } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import {
  type Activity,
  type ActivityRowToSend,
  createActivityKind,
} from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero } from '../mechanism/dateConversion';

/** Ids and names that a promotion stores in the animal: its new type, and an empty sex. */
const PROMOTE_TO_BULL = { id: 1, name: 'Bull' } as const;
const PROMOTE_TO_COW = { id: 2, name: 'Cow' } as const;
const DEFAULT_GENDER = { id: 0, name: '' } as const;

interface Promotion extends Activity {
  movementDate: DateValue;
}

interface PulledPromotion {
  promotionDate: string;
}

const row = ({ movementDate }: Promotion) => ({ movementDate: toMillisecondsOrZero(movementDate) });

const fromPulled = (pulled?: PulledPromotion) => ({
  movementDate: toMillisecondsOrZero(pulled?.promotionDate),
});

const analyticsProperties = ({ movementDate }: Promotion) => ({ 'Promotion Date': movementDate });

/** Promotions to bull and to cow send the same request. Only its `promotionType` is different. */
const body =
  (promotionType: number) =>
  ({ movementDate }: ActivityRowToSend<typeof bulls>, rows: ActivityRowToSend<typeof bulls>[]) => ({
    animals: rows.map(({ animalServerId }) => animalServerId),
    promotionType,
    promotionDate: timestampToUtcText(movementDate),
  });

/** Returns the columns that a promotion to bull or cow changes on the animal. */
export const getColumnsOfPromotedAnimal = (type: { id: number; name: string }) => ({
  animalTypeId: type.id,
  animalType: type.name,
  animalGenderId: DEFAULT_GENDER.id,
  animalGender: DEFAULT_GENDER.name,
});

export const promoteToBull = createActivityKind<typeof bulls, Promotion, PulledPromotion>({
  name: 'promoteToBull',
  table: bulls,
  endpoint: 'ADD_PROMOTE_TO_BULL_ACTIVITY',
  responseKey: 'promotionResponse',
  row,
  fromPulled,
  analyticsProperties,
  body: body(1),
  changesOnAnimal: () => ({
    ...getColumnsOfPromotedAnimal(PROMOTE_TO_BULL),
    breedStatusId: 0,
    breedStatusName: '',
  }),
});

export const promoteToCow = createActivityKind<typeof cows, Promotion, PulledPromotion>({
  name: 'promoteToCow',
  table: cows,
  endpoint: 'ADD_PROMOTE_TO_COW_ACTIVITY',
  responseKey: 'promotionResponse',
  row,
  fromPulled,
  analyticsProperties,
  body: body(2),
  changesOnAnimal: () => getColumnsOfPromotedAnimal(PROMOTE_TO_COW),
  setsOpenStatus: true,
});
