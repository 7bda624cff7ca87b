import type { weightMeasurementActivity } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import type { Activity, AnimalReference, RowToSend } from '../mechanism/createActivityKind';
import { toTimestamp, toUtcText } from '../mechanism/dateConversion';

interface Weighed extends AnimalReference {
  date: DateValue;
  /** In plain digits. */
  weight: string;
}

/** An activity that weighs each animal on a day of its own. */
export type Weighing = Activity<Weighed>;

export interface PulledWeight {
  date: string;
  weight: number | string | null;
}

type Row = RowToSend<typeof weightMeasurementActivity>;

/** What the descriptions of such kinds share. */
export const weighingDefinition = {
  row: (_: Weighing, { date, weight }: Weighed) => ({ movementDate: toTimestamp(date), weight }),
  fromPulled: ({ date, weight }: PulledWeight) => ({
    movementDate: toTimestamp(date),
    weight: Number(weight) ? String(weight) : '',
  }),
  body: ({ activityDate }: Row, rows: Row[]) => ({
    animals: rows.map(({ animalServerId, movementDate, weight }) => ({
      animalId: animalServerId,
      date: toUtcText(movementDate),
      weight,
    })),
    activityPerformDate: toUtcText(activityDate),
  }),
  analyticsProperties: ({ animals }: Weighing) => ({
    Weight: animals.map(({ weight }) => weight),
    'Activity Animal': animals.map(({ visualId }) => visualId),
  }),
};
