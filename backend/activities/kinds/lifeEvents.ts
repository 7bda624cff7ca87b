/*
 * Describes sales, deaths, castrations and promotions. A request is checked against its `body` and
 * then split into one subject for each animal, with the `values` to record and an `effect` that
 * gives the new fields of the animal. Sales and deaths are marked with `isEnd`. A sale carries
 * separate data for each animal, while the animals of the other requests share theirs.
 */
import { z } from 'zod';
import { existingIdOrZeroSchema, existingIdSchema, idExists } from '../../http/existingIdSchemas';
import { emptyText, text, utcTime } from '../../http/valueSchemas';
import { defineActivityKind, sameEntryForEachAnimal } from '../defineActivityKind';

const DEAD = 2;
const SOLD = 3;
/**
 * A gender id, whereas the equal number in `SOLD` is a status id, so the two are not
 * interchangeable.
 */
const STEER = 3;
/**
 * This value and `TO_COW` are accepted as `promotionType` and written unchanged to `animalTypeId`.
 */
const TO_BULL = 1;
const TO_COW = 2;
const animals = z.array(existingIdSchema('animal')).min(1);

const causeAsText = text.refine(
  (id) => id === '' || idExists('DeathCause', Number(id)),
  'must be the id of a cause as text, or empty',
);

const sold = z.strictObject({
  animalId: existingIdSchema('animal'),
  saleDate: utcTime,
  cost: z.number().nonnegative(),
  paymentDate: utcTime,
  financeAgentId: existingIdOrZeroSchema('FinanceCustomer'),
});

export const lifeEventKinds = [
  defineActivityKind({
    typeId: 4,
    path: '/activities/sale',
    member: 'activitySale',
    isEnd: true,
    body: {
      animals: z.array(sold).min(1),
      activityPerformanceDate: utcTime,
      priceUnitId: existingIdSchema('currency'),
    },
    date: 'activityPerformanceDate',
    // Each animal has its own sale date, and its cost is repeated as `salePrice`: a cost of 900
    // puts 900 in both fields. `financeAgentId` has to stay in the values because `soldTo` in the
    // response is looked up with it.
    subjects: ({ animals }) =>
      animals.map(({ animalId, ...sale }) => ({
        animalId,
        date: sale.saleDate,
        values: { ...sale, salePrice: sale.cost },
        effect: () => ({ animalStatusId: SOLD }),
      })),
  }),
  defineActivityKind({
    typeId: 14,
    path: '/activities/dead-animal-record',
    member: 'deathRecordResponse',
    isEnd: true,
    body: {
      animals,
      deathDate: utcTime,
      causeOfDeathId: causeAsText,
      deathDetail: emptyText,
    },
    date: 'deathDate',
    subjects: ({ animals, deathDate, causeOfDeathId }) =>
      sameEntryForEachAnimal(animals, {
        date: deathDate,
        values: { deathDate, causeOfDeathId },
        // Cause "4" becomes the list [4]. The empty text is tested first because `Number('')`
        // gives 0, which would record a cause with id 0.
        effect: (day) => ({
          animalStatusId: DEAD,
          deathCauseDate: day(deathDate),
          deathCauseIds: causeOfDeathId ? [Number(causeOfDeathId)] : [],
        }),
      }),
  }),
  defineActivityKind({
    typeId: 8,
    path: '/activities/castration',
    member: 'activityCastration',
    body: {
      date: utcTime,
      animals,
      activityContactId: existingIdOrZeroSchema('user'),
      activityCastrationTypeId: existingIdOrZeroSchema('ActivityCastrationType'),
    },
    date: 'date',
    subjects: ({ animals, date, activityContactId, activityCastrationTypeId }) =>
      sameEntryForEachAnimal(animals, {
        date,
        values: { activityCastrationTypeId, activityContactId, castrationDate: date },
        effect: (day) => ({
          animalGenderId: STEER,
          castrationTypeId: activityCastrationTypeId,
          castrationDate: day(date),
        }),
      }),
  }),
  defineActivityKind({
    // Only this field tells a promotion to bull from one to cow.
    typeId: ({ promotionType }) => (promotionType === TO_BULL ? 16 : 17),
    path: '/activities/promotion',
    member: 'promotionResponse',
    body: { animals, promotionType: z.literal([TO_BULL, TO_COW]), promotionDate: utcTime },
    date: 'promotionDate',
    subjects: ({ animals, promotionType, promotionDate }) =>
      sameEntryForEachAnimal(animals, {
        date: promotionDate,
        values: { promotionDate },
        // A promotion to bull also resets the breeding status to 0. For a cow, spreading `false`
        // adds no field, and `setsOpenStatus` covers the animals without a status, so an existing
        // status is kept.
        effect: () => ({
          animalTypeId: promotionType,
          animalGenderId: 0,
          ...(promotionType === TO_BULL && { breedStatusId: 0 }),
        }),
        setsOpenStatus: promotionType === TO_COW,
      }),
  }),
];
