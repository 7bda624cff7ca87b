import type { weightMeasurementActivity } from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import type { Activity, ActivityRowToSend, AnimalReference } from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero } from '../mechanism/dateConversion';

interface WeighedAnimal extends AnimalReference {
  date: DateValue;
  /** The weight of the animal as text without thousands separators, such as "1250.5". */
  weight: string;
}

/** An activity that records a weight and a date for each animal. */
export type Weighing = Activity<WeighedAnimal>;

export interface PulledWeight {
  date: string;
  weight: number | string | null;
}

type Row = ActivityRowToSend<typeof weightMeasurementActivity>;

/**
 * The parts that the definitions of weight measurements, weanings and yearling weighings have in
 * common.
 */
export const commonWeighingDefinition = {
  row: (_: Weighing, { date, weight }: WeighedAnimal) => ({
    movementDate: toMillisecondsOrZero(date),
    weight,
  }),
  fromPulled: ({ date, weight }: PulledWeight) => ({
    movementDate: toMillisecondsOrZero(date),
    weight: Number(weight) ? String(weight) : '',
  }),
  body: ({ activityDate }: Row, rows: Row[]) => ({
    animals: rows.map(({ animalServerId, movementDate, weight }) => ({
      animalId: animalServerId,
      date: timestampToUtcText(movementDate),
      weight,
    })),
    activityPerformDate: timestampToUtcText(activityDate),
  }),
  analyticsProperties: ({ animals }: Weighing) => ({
    Weight: animals.map(({ weight }) => weight),
    'Activity Animal': animals.map(({ visualId }) => visualId),
  }),
};
