import { weightMeasurementActivity } from '@/database/tables/activities';
import { createActivityKind } from '../mechanism/createActivityKind';
import { type PulledWeight, type Weighing, weighingDefinition } from './weighingDefinition';

export const weightMeasurement = createActivityKind<
  typeof weightMeasurementActivity,
  Weighing,
  PulledWeight
>({
  name: 'weightMeasurement',
  table: weightMeasurementActivity,
  endpoint: 'ADD_WEIGHT_MEASUREMENT_ACTIVITY',
  responseKey: 'activityWeightMeasurement',
  ...weighingDefinition,
  changesOnAnimal: ({ weight }) => ({ weight: Number(weight) }),
});
