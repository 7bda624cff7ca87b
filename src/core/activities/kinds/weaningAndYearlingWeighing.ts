import { weaningActivity, yearlingActivity } from '@/database/tables/activityTables';
import { createActivityKind } from '../mechanism/createActivityKind';
import { toNoonOfDay } from '../mechanism/dateConversion';
import {
  commonWeighingDefinition,
  type PulledWeight,
  type Weighing,
} from './commonWeighingDefinition';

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
    ...commonWeighingDefinition.row(activity, animal),
    udderScoreId: activity.udderScoreId,
  }),
  fromPulled: (pulled) => ({
    ...commonWeighingDefinition.fromPulled(pulled),
    udderScoreId: pulled.udderScoreId || null,
  }),
  analyticsProperties: commonWeighingDefinition.analyticsProperties,
  body: (first, rows) => ({
    ...commonWeighingDefinition.body(first, rows),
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
  ...commonWeighingDefinition,
  changesOnAnimal: ({ movementDate, weight }) => ({
    yearlingDate: toNoonOfDay(movementDate),
    weight: Number(weight),
    yearlingWeight: Number(weight),
  }),
});
