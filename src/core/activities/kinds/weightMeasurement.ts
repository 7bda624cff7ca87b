import { weightMeasurementActivity } from '@/database/tables/activityTables';
import { createActivityKind } from '../mechanism/createActivityKind';
import {
  commonWeighingDefinition,
  type PulledWeight,
  type Weighing,
} from './commonWeighingDefinition';

export const weightMeasurement = createActivityKind<
  typeof weightMeasurementActivity,
  Weighing,
  PulledWeight
>({
  name: 'weightMeasurement',
  table: weightMeasurementActivity,
  endpoint: 'ADD_WEIGHT_MEASUREMENT_ACTIVITY',
  responseKey: 'activityWeightMeasurement',
  ...commonWeighingDefinition,
  changesOnAnimal: ({ weight }) => ({ weight: Number(weight) }),
});
