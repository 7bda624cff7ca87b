import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, localPrimaryKey, text, timestamps } from '../columnTypes';
import { activityColumns, createAnimalIdIndex, groupMovementColumns } from './activityColumns';

/**
 * The table `enumsReferences` is always empty. It is kept so that the database schema stays the
 * same.
 */
export const enumsReferences = sqliteTable(
  'enumsReferences',
  {
    id: localPrimaryKey(),
    activity_local_id: text(),
    activity_table_name: text(),
    enum_id: text(),
    ...timestamps,
  },
  (table) => [index('enumsReferences_enum_id').on(table.enum_id)],
);

/** Observations recorded by older versions. New ones are stored in `observationActivity`. */
export const observation = sqliteTable(
  'observation',
  { ...activityColumns, observationDate: date() },
  (table) => [createAnimalIdIndex('observation', table)],
);

/** Group movements recorded by older versions. New ones are stored in `groupMovementActivity`. */
export const groupMovement = sqliteTable('groupMovement', groupMovementColumns);
