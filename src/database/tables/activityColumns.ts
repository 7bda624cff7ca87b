import { type AnySQLiteColumn, index } from 'drizzle-orm/sqlite-core';
import { date, localPrimaryKey, num, text, timestamps } from '../columnTypes';

/**
 * The common columns of activity tables. Each save of an activity form, called a batch, adds one
 * row for each of its animals.
 */
export const activityColumns = {
  id: localPrimaryKey(),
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

/**
 * The common columns of newer activity tables, in which a missing value is NULL instead of 0 or "".
 */
export const nullableActivityColumns = {
  id: localPrimaryKey(),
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

export const groupMovementColumns = {
  ...nullableActivityColumns,
  groupId: num.optional(),
  group: text.optional(),
  previousGroupId: num.optional(),
  previousGroupName: text.optional(),
  activityPurposeId: text.optional(),
  activityPurpose: text.optional(),
  activityContactId: num.optional(),
  activityContact: text.optional(),
};

export type Indexed<Name extends string> = Record<Name, AnySQLiteColumn>;

export const createAnimalIdIndex = (name: string, table: Indexed<'animal_id'>) =>
  index(`${name}_animal_id`).on(table.animal_id);
