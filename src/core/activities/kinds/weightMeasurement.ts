import { weightMeasurementActivity } from '@/database/tables/activities';
import { activityKind } from '../mechanism/activityKind';
import { type PulledWeight, type Weighing, weighingDefinition } from './weighingColumns';

export const weightMeasurement = activityKind<
  typeof weightMeasurementActivity,
  Weighing,
  PulledWeight
>({
  name: 'weightMeasurement',
  table: weightMeasurementActivity,
  endpoint: 'ADD_WEIGHT_MEASUREMENT_ACTIVITY',
  responseKey: 'activityWeightMeasurement',
  ...weighingDefinition,
  effect: ({ weight }) => ({ weight: Number(weight) }),
});
