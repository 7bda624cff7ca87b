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
  weightMeasurementActivity,
} from '@/database/tables/activities';
import { type AnimalActivityTable, latestActivityColumns } from './latestActivities';

const breeding = latestActivityColumns(breedingMovement, (row) => ({
  breedingDate: row.movementDate,
  breedingMethod: row.breedingMethod,
}));
const weighing = latestActivityColumns(weightMeasurementActivity, (row) => ({
  weightDate: row.movementDate,
}));
const calving = latestActivityColumns(calvingActivity, (row) => ({
  CalvingDate: row.movementDate,
  birthingEaseId: row.birthingEaseId,
  birthingEase: sql<string | null>`(SELECT name FROM enums
    WHERE entityType = 'BirthingEase' AND sv_id = ${row.birthingEaseId})`,
}));
const answers = (table: AnimalActivityTable & Record<'activityFormData', SQLiteColumn>) =>
  latestActivityColumns(table, (row) => ({ activityFormData: row.activityFormData }));

/** What helps to choose animals for an activity, by the table that keeps it. */
const helpful: Record<string, ReturnType<typeof latestActivityColumns>[]> = {
  breedingMovement: [
    latestActivityColumns(breedingSoundnessExams, (row) => ({
      breedingDate: row.movementDate,
      activityFormData: row.activityFormData,
    })),
    calving,
  ],
  castrationActivity: [
    latestActivityColumns(newTreatment, (row) => ({ treatmentDate: row.movementDate })),
    weighing,
  ],
  newTreatment: [weighing],
  weightMeasurementAcitvity: [weighing],
  vaccination: [weighing],
  pregnancyCheckMovement: [breeding],
  calvingActivity: [
    calving,
    breeding,
    latestActivityColumns(pregnancyCheckMovement, (row) => ({
      pregnancyDuration: row.pregnancyDuration,
    })),
  ],
  breedingSoundnessExams: [breeding],
  recordHeat: [breeding],
  bodyConditionScore: [answers(bodyConditionScore)],
  milkEvaluation: [answers(milkEvaluation)],
  milkingSession: [answers(milkingSession)],
};

const isDone = (table: object | undefined): table is AnimalActivityTable =>
  !!table && 'animalId' in table && 'movementDate' in table;

/** What a herd list that is opened for an activity tells of each animal; first, when it was last done. */
export function getHerdListDetails(activityTable: string | null | undefined) {
  const table = tables.get(activityTable ?? '');
  if (!activityTable || !isDone(table)) return [];
  return [
    latestActivityColumns(table, (row) => ({ activityDate: row.movementDate })),
    ...(helpful[activityTable] ?? []),
  ];
}
