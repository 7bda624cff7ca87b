/*
 * Defines the sale, death, castration and promotion activities, each as a body schema paired with
 * a function that turns the checked body into one entry per animal. An entry carries the date, the
 * values to store and an `effect` that returns the animal fields to change. `recordActivity` calls
 * that effect with a converter from UTC time to the sender's local day, so stored values keep the
 * UTC time while dates on the animal are local days.
 */
import { z } from 'zod';
import {
  existingIdOrZeroSchema,
  existingIdSchema,
  isIdOfExistingRecord,
} from '../../http/existingIdSchemas';
import { onlyEmptyText, text, utcTime } from '../../http/valueSchemas';
import { DEAD_STATUS_ID, SOLD_STATUS_ID } from '../../ranch/animalRecords';
import { createSameEntryForEachAnimal, defineActivityKind } from '../defineActivityKind';

const STEER = 3;
/**
 * These two numbers have a double role: the request sends them as `promotionType`, and the
 * promotion effect writes the same number to `animalTypeId`. Changing one changes both.
 */
const TO_BULL = 1;
const TO_COW = 2;
const animals = z.array(existingIdSchema('animal')).min(1);

/**
 * The id arrives as text, so it is converted before the lookup. Empty text passes without a lookup
 * and means that no cause was given.
 */
const deathCauseIdAsText = text.refine(
  (id) => id === '' || isIdOfExistingRecord('DeathCause', Number(id)),
  'must be the id of a cause as text, or empty',
);

/**
 * Each sold animal has its own date and cost, so one request can cover animals sold on different
 * days.
 */
const animalSale = z.strictObject({
  animalId: existingIdSchema('animal'),
  saleDate: utcTime,
  cost: z.number().nonnegative(),
  paymentDate: utcTime,
  financeAgentId: existingIdOrZeroSchema('FinanceCustomer'),
});

export const lifeEventActivityKinds = [
  defineActivityKind({
    typeId: 4,
    path: '/activities/sale',
    responseKey: 'activitySale',
    animalsLeaveRanch: true,
    body: {
      animals: z.array(animalSale).min(1),
      activityPerformanceDate: utcTime,
      priceUnitId: existingIdSchema('currency'),
    },
    date: 'activityPerformanceDate',
    // The entry uses the animal's own `saleDate`, not the date of the whole activity. `animalId`
    // is split off so that it isn't repeated in the values, and the cost is stored a second time
    // as `salePrice`.
    activityEntries: ({ animals }) =>
      animals.map(({ animalId, ...sale }) => ({
        animalId,
        date: sale.saleDate,
        values: { ...sale, salePrice: sale.cost },
        effect: () => ({ animalStatusId: SOLD_STATUS_ID }),
      })),
  }),
  defineActivityKind({
    typeId: 14,
    path: '/activities/dead-animal-record',
    responseKey: 'deathRecordResponse',
    animalsLeaveRanch: true,
    body: {
      animals,
      deathDate: utcTime,
      causeOfDeathId: deathCauseIdAsText,
      deathDetail: onlyEmptyText,
    },
    date: 'deathDate',
    activityEntries: ({ animals, deathDate, causeOfDeathId }) =>
      createSameEntryForEachAnimal(animals, {
        date: deathDate,
        values: { deathDate, causeOfDeathId },
        // A cause of "12" becomes [12], and empty text becomes an empty list. For a sender in
        // America/Denver, a death at 2026-03-10T03:00:00Z falls on the local day 2026-03-09.
        effect: (toLocalDay) => ({
          animalStatusId: DEAD_STATUS_ID,
          deathCauseDate: toLocalDay(deathDate),
          deathCauseIds: causeOfDeathId ? [Number(causeOfDeathId)] : [],
        }),
      }),
  }),
  defineActivityKind({
    typeId: 8,
    path: '/activities/castration',
    responseKey: 'activityCastration',
    body: {
      date: utcTime,
      animals,
      activityContactId: existingIdOrZeroSchema('user'),
      activityCastrationTypeId: existingIdOrZeroSchema('ActivityCastrationType'),
    },
    date: 'date',
    activityEntries: ({ animals, date, activityContactId, activityCastrationTypeId }) =>
      createSameEntryForEachAnimal(animals, {
        date,
        values: { activityCastrationTypeId, activityContactId, castrationDate: date },
        effect: (toLocalDay) => ({
          animalGenderId: STEER,
          castrationTypeId: activityCastrationTypeId,
          castrationDate: toLocalDay(date),
        }),
      }),
  }),
  defineActivityKind({
    // Two activity types share this endpoint: promotion to bull (16) and promotion to cow (17).
    typeId: ({ promotionType }) => (promotionType === TO_BULL ? 16 : 17),
    path: '/activities/promotion',
    responseKey: 'promotionResponse',
    body: { animals, promotionType: z.literal([TO_BULL, TO_COW]), promotionDate: utcTime },
    date: 'promotionDate',
    activityEntries: ({ animals, promotionType, promotionDate }) =>
      createSameEntryForEachAnimal(animals, {
        date: promotionDate,
        values: { promotionDate },
        // Spreading `false` adds nothing, so type 1 gives `breedStatusId: 0` and type 2 leaves the
        // field out. For type 2, `setsOpenStatus` handles the breeding status instead.
        effect: () => ({
          animalTypeId: promotionType,
          animalGenderId: 0,
          ...(promotionType === TO_BULL && { breedStatusId: 0 }),
        }),
        setsOpenStatus: promotionType === TO_COW,
      }),
  }),
];
