import { z } from 'zod';
import { idOf, idOrZero, isKnown } from '../../http/references';
import { none, text, utc } from '../../http/values';
import { activityKind, toEach } from '../kind';

const DEAD = 2;
const SOLD = 3;
const STEER = 3;
const TO_BULL = 1;
const TO_COW = 2;
const animals = z.array(idOf('animal')).min(1);

const causeAsText = text.refine(
  (id) => id === '' || isKnown('DeathCause', Number(id)),
  'must be the id of a cause as text, or empty',
);

const sold = z.strictObject({
  animalId: idOf('animal'),
  saleDate: utc,
  cost: z.number().nonnegative(),
  paymentDate: utc,
  financeAgentId: idOrZero('FinanceCustomer'),
});

export const lifeEvents = [
  activityKind({
    typeId: 4,
    path: '/activities/sale',
    member: 'activitySale',
    isEnd: true,
    body: {
      animals: z.array(sold).min(1),
      activityPerformanceDate: utc,
      priceUnitId: idOf('currency'),
    },
    date: 'activityPerformanceDate',
    subjects: ({ animals }) =>
      animals.map(({ animalId, ...sale }) => ({
        animalId,
        date: sale.saleDate,
        values: { ...sale, salePrice: sale.cost },
        effect: () => ({ animalStatusId: SOLD }),
      })),
  }),
  activityKind({
    typeId: 14,
    path: '/activities/dead-animal-record',
    member: 'deathRecordResponse',
    isEnd: true,
    body: {
      animals,
      deathDate: utc,
      causeOfDeathId: causeAsText,
      deathDetail: none,
    },
    date: 'deathDate',
    subjects: ({ animals, deathDate, causeOfDeathId }) =>
      toEach(animals, {
        date: deathDate,
        values: { deathDate, causeOfDeathId },
        effect: (day) => ({
          animalStatusId: DEAD,
          deathCauseDate: day(deathDate),
          deathCauseIds: causeOfDeathId ? [Number(causeOfDeathId)] : [],
        }),
      }),
  }),
  activityKind({
    typeId: 8,
    path: '/activities/castration',
    member: 'activityCastration',
    body: {
      date: utc,
      animals,
      activityContactId: idOrZero('user'),
      activityCastrationTypeId: idOrZero('ActivityCastrationType'),
    },
    date: 'date',
    subjects: ({ animals, date, activityContactId, activityCastrationTypeId }) =>
      toEach(animals, {
        date,
        values: { activityCastrationTypeId, activityContactId, castrationDate: date },
        effect: (day) => ({
          animalGenderId: STEER,
          castrationTypeId: activityCastrationTypeId,
          castrationDate: day(date),
        }),
      }),
  }),
  activityKind({
    // Only this field tells a promotion to bull from one to cow.
    typeId: ({ promotionType }) => (promotionType === TO_BULL ? 16 : 17),
    path: '/activities/promotion',
    member: 'promotionResponse',
    body: { animals, promotionType: z.literal([TO_BULL, TO_COW]), promotionDate: utc },
    date: 'promotionDate',
    subjects: ({ animals, promotionType, promotionDate }) =>
      toEach(animals, {
        date: promotionDate,
        values: { promotionDate },
        effect: () => ({
          animalTypeId: promotionType,
          animalGenderId: 0,
          ...(promotionType === TO_BULL && { breedStatusId: 0 }),
        }),
        opens: promotionType === TO_COW,
      }),
  }),
];
