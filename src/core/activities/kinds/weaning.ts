import { weaningActivity, yearlingActivity } from '@/database/tables/activities';
import { createActivityKind } from '../mechanism/createActivityKind';
import { toNoonOfDay } from '../mechanism/dateConversion';
import { type PulledWeight, type Weighing, weighingDefinition } from './weighingDefinition';

interface Weaning extends Weighing {
  udderScoreId?: number;
}

interface PulledWeaning extends PulledWeight {
  udderScoreId: number | null;
}

export const weaning = createActivityKind<typeof weaningActivity, Weaning, PulledWeaning>({
  name: 'weaning',
  table: weaningActivity,
  endpoint: 'ADD_WEANING_ACTIVITY',
  responseKey: 'activityWeaning',
  row: (activity, animal) => ({
    ...weighingDefinition.row(activity, animal),
    udderScoreId: activity.udderScoreId,
  }),
  fromPulled: (pulled) => ({
    ...weighingDefinition.fromPulled(pulled),
    udderScoreId: pulled.udderScoreId || null,
  }),
  analyticsProperties: weighingDefinition.analyticsProperties,
  body: (first, rows) => ({
    ...weighingDefinition.body(first, rows),
    udderScoreId: first.udderScoreId,
  }),
  changesOnAnimal: ({ movementDate, weight }) => ({
    weaningDate: toNoonOfDay(movementDate),
    weight: Number(weight),
    weaningWeight: Number(weight),
  }),
});

export const yearling = createActivityKind<typeof yearlingActivity, Weighing, PulledWeight>({
  name: 'yearling',
  table: yearlingActivity,
  endpoint: 'ADD_YEARLING_ACTIVITY',
  responseKey: 'activityYearling',
  ...weighingDefinition,
  changesOnAnimal: ({ movementDate, weight }) => ({
    yearlingDate: toNoonOfDay(movementDate),
    weight: Number(weight),
    yearlingWeight: Number(weight),
  }),
});
