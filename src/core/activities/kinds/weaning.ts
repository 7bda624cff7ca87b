import { weaningActivity, yearlingActivity } from '@/database/tables/activities';
import { activityKind } from '../mechanism/activityKind';
import { toDay } from '../mechanism/dates';
import { type PulledWeight, type Weighing, weighingDefinition } from './weighingColumns';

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
  responseKey: 'activityWeaning',
  row: (activity, animal) => ({
    ...weighingDefinition.row(activity, animal),
    udderScoreId: activity.udderScoreId,
  }),
  fromPulled: (own) => ({
    ...weighingDefinition.fromPulled(own),
    udderScoreId: own.udderScoreId || null,
  }),
  analyticsProperties: weighingDefinition.analyticsProperties,
  body: (first, rows) => ({
    ...weighingDefinition.body(first, rows),
    udderScoreId: first.udderScoreId,
  }),
  effect: ({ movementDate, weight }) => ({
    weaningDate: toDay(movementDate),
    weight: Number(weight),
    weaningWeight: Number(weight),
  }),
});

export const yearling = activityKind<typeof yearlingActivity, Weighing, PulledWeight>({
  name: 'yearling',
  table: yearlingActivity,
  endpoint: 'ADD_YEARLING_ACTIVITY',
  responseKey: 'activityYearling',
  ...weighingDefinition,
  effect: ({ movementDate, weight }) => ({
    yearlingDate: toDay(movementDate),
    weight: Number(weight),
    yearlingWeight: Number(weight),
  }),
});
