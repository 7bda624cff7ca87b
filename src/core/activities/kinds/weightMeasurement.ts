import { weightMeasurementActivity } from '@/database/tables/activities';
import { activityKind } from '../mechanism/activityKind';
import { type PulledWeight, type Weighing, weighed } from './weighed';

export const weightMeasurement = activityKind<
  typeof weightMeasurementActivity,
  Weighing,
  PulledWeight
>({
  name: 'weightMeasurement',
  table: weightMeasurementActivity,
  endpoint: 'ADD_WEIGHT_MEASUREMENT_ACTIVITY',
  pulled: 'activityWeightMeasurement',
  ...weighed,
  effect: ({ weight }) => ({ weight: Number(weight) }),
});
