import {
  weaningActivity,
  weightMeasurementActivity,
  yearlingActivity,
} from '@/database/tables/activityTables';
import type { DateValue } from '@/utils/parseDates';
import {
  type Activity,
  type ActivityRowToSend,
  type AnimalReference,
  createActivityKind,
} from '../mechanism/createActivityKind';
import { timestampToUtcText, toMillisecondsOrZero, toNoonOfDay } from '../mechanism/dateConversion';

interface WeighedAnimal extends AnimalReference {
  date: DateValue;
  /** The weight of the animal as text without thousands separators, such as "1250.5". */
  weight: string;
}

/** An activity that records a weight and a date for each animal. */
type Weighing = Activity<WeighedAnimal>;

interface PulledWeight {
  date: string;
  weight: number | string | null;
}

type Row = ActivityRowToSend<typeof weightMeasurementActivity>;

/**
 * The parts that the definitions of weight measurements, weanings and yearling weighings have in
 * common.
 */
const commonWeighingDefinition = {
  row: (_: Weighing, { date, weight }: WeighedAnimal) => ({
    movementDate: toMillisecondsOrZero(date),
    weight,
  }),
  fromPulled: ({ date, weight }: PulledWeight) => ({
    movementDate: toMillisecondsOrZero(date),
    weight: Number(weight) ? String(weight) : '',
  }),
  body: ({ activityDate }: Row, rows: Row[]) => ({
    animals: rows.map(({ animalServerId, movementDate, weight }) => ({
      animalId: animalServerId,
      date: timestampToUtcText(movementDate),
      weight,
    })),
    activityPerformDate: timestampToUtcText(activityDate),
  }),
  analyticsProperties: ({ animals }: Weighing) => ({
    Weight: animals.map(({ weight }) => weight),
    'Activity Animal': animals.map(({ visualId }) => visualId),
  }),
};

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
  columnsOfSingleEvent: ['weaningDate', 'weaningWeight'],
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
  columnsOfSingleEvent: ['yearlingDate', 'yearlingWeight'],
});
