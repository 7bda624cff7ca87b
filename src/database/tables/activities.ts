import {
  type AnySQLiteColumn,
  index,
  type SQLiteColumnBuilderBase,
  sqliteTable,
} from 'drizzle-orm/sqlite-core';
import { date, json, localId, num, stamps, text } from '../columns';
import type { FormEntry } from './types';

/** One save of an activity screen; its local id stands in each of its rows as `activityBatch`. */
export const batches = sqliteTable('batches', {
  id: localId(),
  sv_id: num(),
  guid: text(),
  userId: num(),
  activityTypeId: num(),
  activityDate: date(),
  notes: text(),
  ...stamps,
});

/** One row for each animal of a batch. */
const performed = {
  id: localId(),
  animalId: num(),
  animalLocalId: text(),
  animalVisualId: text(),
  activityBatchId: num(),
  activityBatch: text(),
  activityTypeId: num(),
  activityType: text(),
  activityDate: date(),
  sv_id: num(),
  notes: text(),
  /** Stays empty; the index over it belongs to the stored layout. */
  animal_id: text(),
  ...stamps,
};

const byAnimal = (name: string) => (table: { animal_id: AnySQLiteColumn }) => [
  index(`${name}_animal_id`).on(table.animal_id),
];

const animalActivity = <Name extends string, Own extends Record<string, SQLiteColumnBuilderBase>>(
  name: Name,
  own: Own,
) =>
  sqliteTable(
    name,
    { ...performed, movementDate: date(), activityCreatedOn: date(), ...own },
    byAnimal(name),
  );

/** Younger tables leave a column empty instead of holding 0 or "". */
const performedOptional = {
  id: localId(),
  animalId: num.optional(),
  animalLocalId: text.optional(),
  activityBatchId: num.optional(),
  activityBatch: text.optional(),
  activityTypeId: num.optional(),
  activityType: text.optional(),
  notes: text.optional(),
  activityDate: date.optional(),
  sv_id: num.optional(),
  movementDate: date.optional(),
  activityCreatedOn: date.optional(),
  ...stamps,
};

/** The answers of a form that the back end defines. */
const answers = { activityFormData: json<FormEntry[]>(), formDataKey: text() };

const formActivity = <Name extends string>(name: Name) =>
  sqliteTable(name, { ...performedOptional, ...answers });

const groupMove = {
  ...performedOptional,
  groupId: num.optional(),
  group: text.optional(),
  previousGroupId: num.optional(),
  previousGroupName: text.optional(),
  activityPurposeId: text.optional(),
  activityPurpose: text.optional(),
  activityContactId: num.optional(),
  activityContact: text.optional(),
};

export const pastureMovement = animalActivity('pastureMovement', {
  pastureId: num(),
  pasture: text(),
  previousPastureId: num(),
  previousPastureName: text(),
  activityPurposeId: text(),
  activityPurpose: text(),
  activityContactId: num(),
  activityContact: text(),
});

export const castrationActivity = animalActivity('castrationActivity', {
  activityCastrationTypeId: num(),
  activityCastrationType: text(),
  activityContactId: num(),
  activityContact: text(),
});

export const breedingMovement = animalActivity('breedingMovement', {
  breedingMethodId: num(),
  breedingMethod: text(),
  beedingActivityId: num(),
  endDate: date(),
  technicianName: text(),
  donorCow: num(),
  donorCowVisualId: text(),
  bull: text(),
  bullVisualId: text(),
  semenContainerId: text.optional(),
  semenContainer: text.optional(),
  financeAgentLocalId: text.optional(),
  financeAgentId: num.optional(),
  paymentDate: date.optional(),
  priceUnitId: num.optional(),
  cost: num.optional(),
});

export const pregnancyCheckMovement = animalActivity('pregnancyCheckMovement', {
  pregnancyCheckMethodId: num(),
  pregnancyCheckMethod: text(),
  resultId: num(),
  result: text(),
  sexIdentifiedId: num(),
  sexIdentified: text(),
  bloodTestId: num(),
  bloodTest: text(),
  progesteroneLevel: text(),
  pregnancyDuration: date(),
});

export const weaningActivity = animalActivity('weaningActivity', {
  weight: text(),
  udderScoreId: num.optional(),
});

export const yearlingActivity = animalActivity('yearlingActivity', { weight: text() });

export const weightMeasurementActivity = animalActivity('weightMeasurementAcitvity', {
  weight: text(),
});

export const saleManagementActivity = animalActivity('saleManagementActivity', {
  soldTo: text(),
  salePrice: text(),
  financeAgentLocalId: text.optional(),
  financeAgentId: num.optional(),
  paymentDate: date.optional(),
  priceUnitId: num.optional(),
  cost: num.optional(),
});

export const deadAnimalRecord = animalActivity('deadAnimalRecord', {
  causeOfDeath: text(),
  causeOfDeathId: text(),
});

export const promoteToBull = animalActivity('promoteToBull', {});

export const promoteToCow = animalActivity('promoteToCow', {});

export const calvingActivity = animalActivity('calvingActivity', {
  animalLocalId: text.optional(),
  calves: text(),
  udderScoreId: num.optional(),
  birthingEaseId: num.optional(),
});
/** Observations of earlier versions; new ones go to `observationActivity`. */
export const observation = sqliteTable(
  'observation',
  { ...performed, observationDate: date() },
  byAnimal('observation'),
);
/** Group movements of earlier versions; new ones go to `groupMovementActivity`. */
export const groupMovement = sqliteTable('groupMovement', groupMove);

export const pastureMaintenance = sqliteTable('TPastureMaintenance', {
  id: localId(),
  pastureId: num(),
  activityBatchId: num(),
  activityType: text(),
  activityDate: date(),
  userId: num(),
  sv_id: num(),
  activityBatch: text(),
  activityContactId: num(),
  activityCreatedOn: date(),
  activityTypeId: num(),
  maintenanceCost: num(),
  maintenanceEndDate: date(),
  maintenanceStartDate: date(),
  maintenanceTypeId: num(),
  notes: text(),
  paymentDate: date(),
  financeAgentLocalId: text.optional(),
  financeAgentId: num.optional(),
  priceUnitId: num.optional(),
  ...stamps,
});

export const groupMovementActivity = sqliteTable('groupMovementActivity', groupMove);

export const newTreatment = formActivity('newTreatment');

export const breedingSoundnessExams = formActivity('breedingSoundnessExams');

export const recordHeat = formActivity('recordHeat');

export const milkingSession = formActivity('milkingSession');

export const withdrawal = formActivity('withdrawal');

export const vaccination = formActivity('vaccination');

export const bodyConditionScore = formActivity('bodyConditionScore');

export const milkEvaluation = formActivity('milkEvaluation');

export const semenCollection = sqliteTable('semenCollection', {
  ...performedOptional,
  ...answers,
  containerId: text.optional(),
  container: text.optional(),
});

export const observationActivity = formActivity('observationActivity');

export const feeding = formActivity('feeding');

export const replacementHeiferActivity = formActivity('replacementHeiferActivity');
