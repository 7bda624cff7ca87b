import { sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { tables } from '@/database/schema';
import {
  bodyConditionScore,
  breedingMovement,
  breedingSoundnessExams,
  calvingActivity,
  milkEvaluation,
  milkingSession,
  newTreatment,
  pregnancyCheckMovement,
  weaningActivity,
  weightMeasurementActivity,
  yearlingActivity,
} from '@/database/tables/activityTables';
import {
  type AnimalActivityTable,
  defineLatestActivityColumns,
} from './joinAnimalsWithLatestActivities';

const breeding = defineLatestActivityColumns(breedingMovement, (row) => ({
  breedingDate: row.movementDate,
  breedingMethod: row.breedingMethod,
}));
/** The activities that change an animal's current weight. */
const weighings = [weightMeasurementActivity, weaningActivity, yearlingActivity].map((table) =>
  defineLatestActivityColumns(table, (row) => ({ weightDate: row.movementDate })),
);
const calving = defineLatestActivityColumns(calvingActivity, (row) => ({
  CalvingDate: row.movementDate,
  birthingEaseId: row.birthingEaseId,
  birthingEase: sql<string | null>`(SELECT name FROM enums
    WHERE entityType = 'BirthingEase' AND sv_id = ${row.birthingEaseId})`,
}));
const formValues = (table: AnimalActivityTable & Record<'activityFormData', SQLiteColumn>) =>
  defineLatestActivityColumns(table, (row) => ({ activityFormData: row.activityFormData }));

/** Columns that help users select animals for an activity, by the name of the activity's table. */
const columnsByTable: Record<string, ReturnType<typeof defineLatestActivityColumns>[]> = {
  breedingMovement: [
    defineLatestActivityColumns(breedingSoundnessExams, (row) => ({
      breedingDate: row.movementDate,
      activityFormData: row.activityFormData,
    })),
    calving,
  ],
  castrationActivity: [
    defineLatestActivityColumns(newTreatment, (row) => ({ treatmentDate: row.movementDate })),
    ...weighings,
  ],
  newTreatment: weighings,
  weightMeasurementAcitvity: weighings,
  vaccination: weighings,
  pregnancyCheckMovement: [breeding],
  calvingActivity: [
    calving,
    breeding,
    defineLatestActivityColumns(pregnancyCheckMovement, (row) => ({
      pregnancyDuration: row.pregnancyDuration,
    })),
  ],
  breedingSoundnessExams: [breeding],
  recordHeat: [breeding],
  bodyConditionScore: [formValues(bodyConditionScore)],
  milkEvaluation: [formValues(milkEvaluation)],
  milkingSession: [formValues(milkingSession)],
};

const hasAnimalActivities = (table: object | undefined): table is AnimalActivityTable =>
  !!table && 'animalId' in table && 'movementDate' in table;

/**
 * Returns the activity columns that the animal list shows while the user selects animals for an
 * activity. The first column is the date on which the activity was last performed.
 */
export function getHerdListActivityColumns(activityTable: string | null | undefined) {
  const table = tables.get(activityTable ?? '');
  if (!activityTable || !hasAnimalActivities(table)) return [];
  return [
    defineLatestActivityColumns(table, (row) => ({ activityDate: row.movementDate })),
    ...(columnsByTable[activityTable] ?? []),
  ];
}
