/*
 * Defines plain weighings, weanings and yearling weighings, which share one schema for the animals
 * and one function that builds their entries. All three set the animal's current weight; weaning
 * and yearling also pass a callback that copies the day and the weight to fields of their own.
 * Each animal brings its own date, which dates its entry.
 */
import { z } from 'zod';
import { existingIdOrNullSchema, existingIdSchema } from '../../http/existingIdSchemas';
import { numberWithoutCommasSchema, toNumberOrZero, utcTime } from '../../http/valueSchemas';
import type { Animal } from '../../store/recordTypes';
import { type ActivityEntry, defineActivityKind } from '../defineActivityKind';

const animals = z
  .array(
    z.strictObject({
      animalId: existingIdSchema('animal'),
      date: utcTime,
      weight: numberWithoutCommasSchema,
    }),
  )
  .min(1);

/**
 * Returns one activity entry with the new weight for each animal. An empty weight counts as 0, as
 * in the app.
 */
const weighingEntries = (
  entries: z.output<typeof animals>,
  otherValues: object,
  otherChanges: (day: string, weight: number) => Partial<Animal>,
): ActivityEntry[] =>
  entries.map(({ animalId, date, weight }) => ({
    animalId,
    date,
    values: { date, weight, ...otherValues },
    // The entry's values keep the weight as it was parsed, while the animal gets a number. The
    // result of `otherChanges` is spread last, so a `weight` in it would replace the one above.
    effect: (toLocalDay) => ({
      weight: toNumberOrZero(weight),
      ...otherChanges(toLocalDay(date), toNumberOrZero(weight)),
    }),
  }));

export const weighingActivityKinds = [
  defineActivityKind({
    typeId: 3,
    path: '/activities/weight-measurement',
    responseKey: 'activityWeightMeasurement',
    body: { animals, activityPerformDate: utcTime },
    date: 'activityPerformDate',
    // A plain weighing has nothing to add, so both the extra values and the extra changes are
    // empty.
    activityEntries: ({ animals }) => weighingEntries(animals, {}, () => ({})),
  }),
  defineActivityKind({
    typeId: 9,
    path: '/activities/weaning',
    responseKey: 'activityWeaning',
    body: {
      animals,
      activityPerformDate: utcTime,
      udderScoreId: existingIdOrNullSchema('UdderScore'),
    },
    date: 'activityPerformDate',
    // The udder score goes only into the stored values, not onto the animal. An empty weight sets
    // both `weight` and `weaningWeight` to 0.
    activityEntries: ({ animals, udderScoreId }) =>
      weighingEntries(animals, { udderScoreId }, (weaningDate, weaningWeight) => ({
        weaningDate,
        weaningWeight,
      })),
  }),
  defineActivityKind({
    typeId: 13,
    path: '/activities/yearling',
    responseKey: 'activityYearling',
    body: { animals, activityPerformDate: utcTime },
    date: 'activityPerformDate',
    activityEntries: ({ animals }) =>
      weighingEntries(animals, {}, (yearlingDate, yearlingWeight) => ({
        yearlingDate,
        yearlingWeight,
      })),
  }),
];
