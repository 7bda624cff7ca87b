import { weaningActivity, yearlingActivity } from '@/database/tables/activities';
import { activityKind } from '../mechanism/activityKind';
import { dayOf } from '../mechanism/dates';
import { type PulledWeight, type Weighing, weighed } from './weighed';

interface Weaning extends Weighing {
  udderScoreId?: number;
}

interface PulledWeaning extends PulledWeight {
  udderScoreId: number | null;
}

export const weaning = activityKind<typeof weaningActivity, Weaning, PulledWeaning>({
  name: 'weaning',
  table: weaningActivity,
  endpoint: 'ADD_WEANING_ACTIVITY',
  pulled: 'activityWeaning',
  row: (activity, animal) => ({
    ...weighed.row(activity, animal),
    udderScoreId: activity.udderScoreId,
  }),
  fromPulled: (own) => ({ ...weighed.fromPulled(own), udderScoreId: own.udderScoreId || null }),
  told: weighed.told,
  body: (first, rows) => ({ ...weighed.body(first, rows), udderScoreId: first.udderScoreId }),
  effect: ({ movementDate, weight }) => ({
    weaningDate: dayOf(movementDate),
    weight: Number(weight),
    weaningWeight: Number(weight),
  }),
});

export const yearling = activityKind<typeof yearlingActivity, Weighing, PulledWeight>({
  name: 'yearling',
  table: yearlingActivity,
  endpoint: 'ADD_YEARLING_ACTIVITY',
  pulled: 'activityYearling',
  ...weighed,
  effect: ({ movementDate, weight }) => ({
    yearlingDate: dayOf(movementDate),
    weight: Number(weight),
    yearlingWeight: Number(weight),
  }),
});
