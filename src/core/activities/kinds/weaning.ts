import { ACTIVITY_ID } from '@/constants/activities';
import { weaningActivity } from '@/database/tables/activities';
import { getOnlyDate, readDate } from '@/utils/dates';
import { type Activity, activityKind, type Subject, utc } from '../activityKind';

interface Weaned extends Subject {
  date: number | string;
  /** As typed, without grouping commas. */
  weight: string;
}

interface Weaning extends Activity<Weaned> {
  udderScoreId?: number;
}

interface PulledWeaning {
  date: string;
  weight: number | string | null;
  udderScoreId: number | null;
}

export const weaning = activityKind<typeof weaningActivity, Weaning, PulledWeaning>({
  typeId: ACTIVITY_ID.weaning,
  table: weaningActivity,
  endpoint: 'ADD_WEANING_ACTIVITY',
  pulled: 'activityWeaning',
  row: ({ udderScoreId }, { date, weight }) => ({
    movementDate: readDate(date).getTime(),
    weight,
    udderScoreId,
  }),
  fromPulled: ({ date, weight, udderScoreId }) => ({
    movementDate: readDate(date).getTime(),
    weight: weight ? String(weight) : '',
    udderScoreId: udderScoreId || null,
  }),
  body: (rows) => ({
    animals: rows.map(({ animalServerId, movementDate, weight }) => ({
      animalId: animalServerId,
      date: utc(movementDate),
      weight,
    })),
    activityPerformDate: utc(rows[0]?.activityDate ?? 0),
    udderScoreId: rows[0]?.udderScoreId ?? null,
  }),
  effect: ({ movementDate, weight }) => ({
    weaningDate: readDate(getOnlyDate(movementDate)).getTime(),
    weight: Number(weight) || 0,
    weaningWeight: Number(weight) || 0,
  }),
});
