import {
  type AnySQLiteColumn,
  index,
  type SQLiteColumnBuilderBase,
  sqliteTable,
} from 'drizzle-orm/sqlite-core';
import { date, json, localId, num, text, timestamps } from '../columnTypes';
import type { FormEntry } from './jsonColumnTypes';

/**
 * A batch is one save of an activity form. The rows that it has created in the activity tables
 * contain its local id in `activityBatch`.
 */
export const batches = sqliteTable(
  'batches',
  {
    id: localId(),
    sv_id: num(),
    guid: text(),
    userId: num(),
    activityTypeId: num(),
    activityDate: date(),
    notes: text(),
    ...timestamps,
  },
  (table) => [
    index('batches_sv_id').on(table.sv_id),
    index('batches_activityDate').on(table.activityDate),
  ],
);

/** The common columns of activity tables, which have one row per animal and batch. */
const activityColumns = {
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
  /**
   * The column `animal_id` is always empty. It is kept so that the database schema stays the same.
   */
  animal_id: text(),
  ...timestamps,
};

type Indexed<Name extends string> = Record<Name, AnySQLiteColumn>;

const animalIdIndex = (name: string, table: Indexed<'animal_id'>) =>
  index(`${name}_animal_id`).on(table.animal_id);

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
    (table) => [animalIdIndex(name, table), ...activityIndexes(name, table)],
  );

/**
 * The common columns of newer activity tables, in which a missing value is NULL instead of 0 or "".
 */
const optionalActivityColumns = {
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
  ...timestamps,
};

/** Columns for activities whose form is defined by the server. */
const formColumns = { activityFormData: json<FormEntry[]>(), formDataKey: text() };

const formActivity = <Name extends string>(name: Name) =>
  sqliteTable(name, { ...optionalActivityColumns, ...formColumns }, (table) =>
    activityIndexes(name, table),
  );

const groupMovementColumns = {
  ...optionalActivityColumns,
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
   * `visualId` the ear tag.
   */
  calves: text(),
  udderScoreId: num.optional(),
  birthingEaseId: num.optional(),
});
/** Observations recorded by older versions. New ones are stored in `observationActivity`. */
export const observation = sqliteTable(
  'observation',
  { ...activityColumns, observationDate: date() },
  (table) => [animalIdIndex('observation', table)],
);
/** Group movements recorded by older versions. New ones are stored in `groupMovementActivity`. */
export const groupMovement = sqliteTable('groupMovement', groupMovementColumns);

export const pastureMaintenance = sqliteTable(
  'TPastureMaintenance',
  {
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
  groupMovementColumns,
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
    ...optionalActivityColumns,
    ...formColumns,
    containerId: text.optional(),
    container: text.optional(),
  },
  (table) => activityIndexes('semenCollection', table),
);

export const observationActivity = formActivity('observationActivity');

export const feeding = formActivity('feeding');

export const replacementHeiferActivity = formActivity('replacementHeiferActivity');
