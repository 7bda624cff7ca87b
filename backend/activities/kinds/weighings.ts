import { z } from 'zod';
import { existingIdOrNullSchema, existingIdSchema } from '../../http/existingIdSchemas';
import { numberText, toNumber, utcTime } from '../../http/valueSchemas';
import type { Animal } from '../../store/records';
import { type ActivityEntry, defineActivityKind } from '../defineActivityKind';

const animals = z
  .array(
    z.strictObject({ animalId: existingIdSchema('animal'), date: utcTime, weight: numberText }),
  )
  .min(1);

/** An empty weight counts as 0, as it does on the phone. */
const weighed = (
  entries: z.output<typeof animals>,
  more: object,
  effect: (day: string, weight: number) => Partial<Animal>,
): ActivityEntry[] =>
  entries.map(({ animalId, date, weight }) => ({
    animalId,
    date,
    values: { date, weight, ...more },
    effect: (day) => ({ weight: toNumber(weight), ...effect(day(date), toNumber(weight)) }),
  }));

export const weighingKinds = [
  defineActivityKind({
    typeId: 3,
    path: '/activities/weight-measurement',
    member: 'activityWeightMeasurement',
    body: { animals, activityPerformDate: utcTime },
    date: 'activityPerformDate',
    subjects: ({ animals }) => weighed(animals, {}, () => ({})),
  }),
  defineActivityKind({
    typeId: 9,
    path: '/activities/weaning',
    member: 'activityWeaning',
    body: {
      animals,
      activityPerformDate: utcTime,
      udderScoreId: existingIdOrNullSchema('UdderScore'),
    },
    date: 'activityPerformDate',
    subjects: ({ animals, udderScoreId }) =>
      weighed(animals, { udderScoreId }, (weaningDate, weaningWeight) => ({
        weaningDate,
        weaningWeight,
      })),
  }),
  defineActivityKind({
    typeId: 13,
    path: '/activities/yearling',
    member: 'activityYearling',
    body: { animals, activityPerformDate: utcTime },
    date: 'activityPerformDate',
    subjects: ({ animals }) =>
      weighed(animals, {}, (yearlingDate, yearlingWeight) => ({ yearlingDate, yearlingWeight })),
  }),
];
