import { z } from 'zod';
import { idOf, idOrNull } from '../../http/references';
import { plainNumber, toNumber, utc } from '../../http/values';
import type { Animal } from '../../store/records';
import { activityKind, type Subject } from '../kind';

const animals = z
  .array(z.strictObject({ animalId: idOf('animal'), date: utc, weight: plainNumber }))
  .min(1);

/** An empty weight counts as 0, as it does on the phone. */
const weighed = (
  entries: z.output<typeof animals>,
  more: object,
  effect: (day: string, weight: number) => Partial<Animal>,
): Subject[] =>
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
    body: { animals, activityPerformDate: utc },
    date: 'activityPerformDate',
    subjects: ({ animals }) => weighed(animals, {}, () => ({})),
  }),
  activityKind({
    typeId: 9,
    path: '/activities/weaning',
    member: 'activityWeaning',
    body: { animals, activityPerformDate: utc, udderScoreId: idOrNull('UdderScore') },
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
    body: { animals, activityPerformDate: utc },
    date: 'activityPerformDate',
    subjects: ({ animals }) =>
      weighed(animals, {}, (yearlingDate, yearlingWeight) => ({ yearlingDate, yearlingWeight })),
  }),
];
