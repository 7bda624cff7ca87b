import { z } from 'zod';
import { existingId, existingIdOrNull } from '../../http/existingIds';
import { numberText, toNumber, utcTime } from '../../http/valueSchemas';
import type { Animal } from '../../store/records';
import { type ActivityEntry, activityKind } from '../activityKind';

const animals = z
  .array(z.strictObject({ animalId: existingId('animal'), date: utcTime, weight: numberText }))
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

export const weighings = [
  activityKind({
    typeId: 3,
    path: '/activities/weight-measurement',
    member: 'activityWeightMeasurement',
    body: { animals, activityPerformDate: utcTime },
    date: 'activityPerformDate',
    subjects: ({ animals }) => weighed(animals, {}, () => ({})),
  }),
  activityKind({
    typeId: 9,
    path: '/activities/weaning',
    member: 'activityWeaning',
    body: { animals, activityPerformDate: utcTime, udderScoreId: existingIdOrNull('UdderScore') },
    date: 'activityPerformDate',
    subjects: ({ animals, udderScoreId }) =>
      weighed(animals, { udderScoreId }, (weaningDate, weaningWeight) => ({
        weaningDate,
        weaningWeight,
      })),
  }),
  activityKind({
    typeId: 13,
    path: '/activities/yearling',
    member: 'activityYearling',
    body: { animals, activityPerformDate: utcTime },
    date: 'activityPerformDate',
    subjects: ({ animals }) =>
      weighed(animals, {}, (yearlingDate, yearlingWeight) => ({ yearlingDate, yearlingWeight })),
  }),
];
