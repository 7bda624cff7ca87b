import {
  type AnySQLiteColumn,
  index,
  type SQLiteColumnBuilderBase,
  sqliteTable,
} from 'drizzle-orm/sqlite-core';
import { date, json, localId, num, text, timestamps } from '../columns';
import type { FormEntry } from './jsonTypes';

/** One save of an activity screen; its local id stands in each of its rows as `activityBatch`. */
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
  ...timestamps,
};

type Indexed<Name extends string> = Record<Name, AnySQLiteColumn>;

const storedIndex = (name: string, table: Indexed<'animal_id'>) =>
  index(`${name}_animal_id`).on(table.animal_id);

/** Every pull looks records up by number, and the history those of a batch. */
const numbered = (name: string, table: Indexed<'sv_id' | 'activityBatchId'>) => [
  index(`${name}_sv_id`).on(table.sv_id),
  index(`${name}_batch`).on(table.activityBatchId),
];

/** Lists of animals ask when each was last done. */
const lookups = (
  name: string,
  table: Indexed<'sv_id' | 'activityBatchId' | 'animalId' | 'movementDate'>,
) => [...numbered(name, table), index(`${name}_last_done`).on(table.animalId, table.movementDate)];

const animalActivity = <Name extends string, Own extends Record<string, SQLiteColumnBuilderBase>>(
  name: Name,
  own: Own,
) =>
  sqliteTable(
    name,
    { ...performed, movementDate: date(), activityCreatedOn: date(), ...own },
    (table) => [storedIndex(name, table), ...lookups(name, table)],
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
  ...timestamps,
};

/** The answers of a form that the back end defines. */
const answers = { activityFormData: json<FormEntry[]>(), formDataKey: text() };

const formActivity = <Name extends string>(name: Name) =>
  sqliteTable(name, { ...performedOptional, ...answers }, (table) => lookups(name, table));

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
  /** The server id as text, or the local id of a list value that was added here. */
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
  /** JSON texts of the bulls' server ids and of their ear tags; empty where there is none. */
  bull: text(),
  bullVisualId: text(),
  /** As `activityPurposeId`. */
  semenContainerId: text.optional(),
  semenContainer: text.optional(),
  /** Names a vendor whose server id is not known yet, and `financeAgentId` is 0. */
  financeAgentLocalId: text.optional(),
  financeAgentId: num.optional(),
  paymentDate: date.optional(),
  priceUnitId: num.optional(),
  /** This animal's share. */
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
  /** Not a duration: the day on which the cow is expected to calve. */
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
  /** Only in sales that were pulled; here the buyer is the finance agent. */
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
  /** One id, as `activityPurposeId`. */
  causeOfDeathId: text(),
});

export const promoteToBull = animalActivity('promoteToBull', {});

export const promoteToCow = animalActivity('promoteToCow', {});

export const calvingActivity = animalActivity('calvingActivity', {
  animalLocalId: text.optional(),
  /** JSON text of `{id, sv_id, visualId}` records, with the calves' local ids. */
  calves: text(),
  udderScoreId: num.optional(),
  birthingEaseId: num.optional(),
});
/** Observations of earlier versions; new ones go to `observationActivity`. */
export const observation = sqliteTable(
  'observation',
  { ...performed, observationDate: date() },
  (table) => [storedIndex('observation', table)],
);
/** Group movements of earlier versions; new ones go to `groupMovementActivity`. */
export const groupMovement = sqliteTable('groupMovement', groupMove);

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
    /** This pasture's share. */
    maintenanceCost: num(),
    maintenanceEndDate: date(),
    maintenanceStartDate: date(),
    maintenanceTypeId: num(),
    /** Of a type that was added on this phone. */
    maintenanceTypeLocalId: text.optional(),
    notes: text(),
    paymentDate: date(),
    financeAgentLocalId: text.optional(),
    financeAgentId: num.optional(),
    priceUnitId: num.optional(),
    ...timestamps,
  },
  (table) => numbered('TPastureMaintenance', table),
);

export const groupMovementActivity = sqliteTable('groupMovementActivity', groupMove, (table) =>
  lookups('groupMovementActivity', table),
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
    ...performedOptional,
    ...answers,
    containerId: text.optional(),
    container: text.optional(),
  },
  (table) => lookups('semenCollection', table),
);

export const observationActivity = formActivity('observationActivity');

export const feeding = formActivity('feeding');

export const replacementHeiferActivity = formActivity('replacementHeiferActivity');
