import { index, type SQLiteColumnBuilderBase, sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, flag, json, localPrimaryKey, num, text, timestamps } from '../columnTypes';
import {
  activityColumns,
  createAnimalIdIndex,
  groupMovementColumns,
  type Indexed,
  nullableActivityColumns,
} from './activityColumns';
import type { FormEntry } from './jsonColumnContents';

/**
 * Returns the indexes of an activity table: pulls find rows by server id, and the history finds
 * them by batch.
 */
const serverIdIndexes = (name: string, table: Indexed<'sv_id' | 'activityBatchId'>) => [
  index(`${name}_sv_id`).on(table.sv_id),
  index(`${name}_batch`).on(table.activityBatchId),
];

/**
 * Returns the indexes of an activity table for pulls and histories, and one for animal lists, which
 * show when the activity was last performed.
 */
const activityIndexes = (
  name: string,
  table: Indexed<'sv_id' | 'activityBatchId' | 'animalId' | 'movementDate'>,
) => [
  ...serverIdIndexes(name, table),
  index(`${name}_last_done`).on(table.animalId, table.movementDate),
];

const animalActivity = <Name extends string, Own extends Record<string, SQLiteColumnBuilderBase>>(
  name: Name,
  own: Own,
) =>
  sqliteTable(
    name,
    { ...activityColumns, movementDate: date(), activityCreatedOn: date(), ...own },
    (table) => [createAnimalIdIndex(name, table), ...activityIndexes(name, table)],
  );

/** Columns for activities whose form is defined by the server. */
const formColumns = { activityFormData: json<FormEntry[]>(), formDataKey: text() };

const formActivity = <Name extends string>(name: Name) =>
  sqliteTable(name, { ...nullableActivityColumns, ...formColumns }, (table) =>
    activityIndexes(name, table),
  );

export const pastureMovement = animalActivity('pastureMovement', {
  pastureId: num(),
  pasture: text(),
  previousPastureId: num(),
  previousPastureName: text(),
  /**
   * The server id of the movement's purpose as text, or its local id if it has no server id yet.
   */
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
  /**
   * The server ids of the bulls (`bull`) and their ear tags (`bullVisualId`) as JSON arrays, or
   * empty strings.
   */
  bull: text(),
  bullVisualId: text(),
  /** The semen container's server id as text, or its local id if it has no server id yet. */
  semenContainerId: text.optional(),
  semenContainer: text.optional(),
  /** The vendor's local id, while the vendor has no server id and `financeAgentId` is 0. */
  financeAgentLocalId: text.optional(),
  financeAgentId: num.optional(),
  paymentDate: date.optional(),
  priceUnitId: num.optional(),
  /** The cost of the breeding per animal. */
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
  /** Despite its name, `pregnancyDuration` contains the expected calving date. */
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
  /**
   * The buyer's name, only in sales that were pulled from the server. Sales recorded on this device
   * use `financeAgentId`.
   */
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
  /** The server id of the cause of death as text, or its local id if it has no server id yet. */
  causeOfDeathId: text(),
});

export const promoteToBull = animalActivity('promoteToBull', {});

export const promoteToCow = animalActivity('promoteToCow', {});

export const calvingActivity = animalActivity('calvingActivity', {
  animalLocalId: text.optional(),
  /**
   * The newborn calves as a JSON array of `{id, sv_id, visualId}`, where `id` is the local id and
   * `visualId` the ear tag. In pulled calvings, `id` is the server id, and `sv_id` is missing.
   */
  calves: text(),
  udderScoreId: num.optional(),
  birthingEaseId: num.optional(),
});

export const pastureMaintenance = sqliteTable(
  'TPastureMaintenance',
  {
    id: localPrimaryKey(),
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
    /** The cost of the maintenance per pasture. */
    maintenanceCost: num(),
    maintenanceEndDate: date(),
    maintenanceStartDate: date(),
    maintenanceTypeId: num(),
    /** The local id of the maintenance type, as long as the type has no server id. */
    maintenanceTypeLocalId: text.optional(),
    notes: text(),
    paymentDate: date(),
    financeAgentLocalId: text.optional(),
    financeAgentId: num.optional(),
    priceUnitId: num.optional(),
    ...timestamps,
  },
  (table) => serverIdIndexes('TPastureMaintenance', table),
);

export const groupMovementActivity = sqliteTable(
  'groupMovementActivity',
  {
    ...groupMovementColumns,
    /**
     * True if the user has saved the animal's form after recording this movement. The form sets the
     * groups of the animal, so the unsent movement must not change them again.
     */
    isReplacedByForm: flag(),
  },
  (table) => activityIndexes('groupMovementActivity', table),
);

export const newTreatment = formActivity('newTreatment');

export const breedingSoundnessExams = formActivity('breedingSoundnessExams');

export const recordHeat = formActivity('recordHeat');

export const milkingSession = formActivity('milkingSession');

export const withdrawal = formActivity('withdrawal');

export const vaccination = formActivity('vaccination');

export const bodyConditionScore = formActivity('bodyConditionScore');

export const milkEvaluation = formActivity('milkEvaluation');

export const semenCollection = sqliteTable(
  'semenCollection',
  {
    ...nullableActivityColumns,
    ...formColumns,
    containerId: text.optional(),
    container: text.optional(),
  },
  (table) => activityIndexes('semenCollection', table),
);

export const observationActivity = formActivity('observationActivity');

export const feeding = formActivity('feeding');

export const replacementHeiferActivity = formActivity('replacementHeiferActivity');
