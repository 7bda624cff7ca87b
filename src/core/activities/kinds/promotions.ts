import { DEFAULT_GENDER, PROMOTE_TO_BULL, PROMOTE_TO_COW } from '@/constants/ids';
import { promoteToBull as bulls, promoteToCow as cows } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import { type Activity, activityKind, type Sent } from '../mechanism/activityKind';
import { instant, utc } from '../mechanism/dates';

interface Promotion extends Activity {
  movementDate: DateValue;
}

interface PulledPromotion {
  promotionDate: string;
}

const row = ({ movementDate }: Promotion) => ({ movementDate: instant(movementDate) });

const fromPulled = (own?: PulledPromotion) => ({ movementDate: instant(own?.promotionDate) });

const told = ({ movementDate }: Promotion) => ({ 'Promotion Date': movementDate });

/** Both promotions take one road to the back end; only the type tells them apart. */
const body =
  (promotionType: number) =>
  ({ movementDate }: Sent<typeof bulls>, rows: Sent<typeof bulls>[]) => ({
    animals: rows.map(({ animalServerId }) => animalServerId),
    promotionType,
    promotionDate: utc(movementDate),
  });

/** What a promoted animal is from then on. */
export const promotedTo = (type: { id: number; name: string }) => ({
  animalTypeId: type.id,
  animalType: type.name,
  animalGenderId: DEFAULT_GENDER.id,
  animalGender: DEFAULT_GENDER.name,
});

export const promoteToBull = activityKind<typeof bulls, Promotion, PulledPromotion>({
  name: 'promoteToBull',
  table: bulls,
  endpoint: 'ADD_PROMOTE_TO_BULL_ACTIVITY',
  pulled: 'promotionResponse',
  row,
  fromPulled,
  told,
  body: body(1),
  effect: () => ({ ...promotedTo(PROMOTE_TO_BULL), breedStatusId: 0, breedStatusName: '' }),
});

export const promoteToCow = activityKind<typeof cows, Promotion, PulledPromotion>({
  name: 'promoteToCow',
  table: cows,
  endpoint: 'ADD_PROMOTE_TO_COW_ACTIVITY',
  pulled: 'promotionResponse',
  row,
  fromPulled,
  told,
  body: body(2),
  effect: () => promotedTo(PROMOTE_TO_COW),
  opens: true,
});
