import type { weightMeasurementActivity } from '@/database/tables/activities';
import type { DateValue } from '@/utils/dates';
import type { Activity, Sent, Subject } from '../mechanism/activityKind';
import { instant, utc } from '../mechanism/dates';

interface Weighed extends Subject {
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

type Row = Sent<typeof weightMeasurementActivity>;

/** What the descriptions of such kinds share. */
export const weighed = {
  row: (_: Weighing, { date, weight }: Weighed) => ({ movementDate: instant(date), weight }),
  fromPulled: ({ date, weight }: PulledWeight) => ({
    movementDate: instant(date),
    weight: Number(weight) ? String(weight) : '',
  }),
  body: ({ activityDate }: Row, rows: Row[]) => ({
    animals: rows.map(({ animalServerId, movementDate, weight }) => ({
      animalId: animalServerId,
      date: utc(movementDate),
      weight,
    })),
    activityPerformDate: utc(activityDate),
  }),
  told: ({ animals }: Weighing) => ({
    Weight: animals.map(({ weight }) => weight),
    'Activity Animal': animals.map(({ visualId }) => visualId),
  }),
};
