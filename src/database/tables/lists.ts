import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, json, localId, num, text, timestamps } from '../columns';
import type { FormField } from './jsonTypes';

/** The values of all lists. */
export const enums = sqliteTable('enums', {
  id: localId(),
  entityType: text(),
  sv_id: num(),
  name: text(),
  /** Minutes for durations and reminders of tasks, the kind of activity for types of tasks. */
  description: text(),
  specieId: num(),
  isEditable: num(),
  isDelete: num(),
  /** 1 while a new name or a deletion waits to be sent. */
  isUpdate: num(),
  dataKey: text(),
  ...timestamps,
});

/** Stays empty: a row that names a value which was added here does so by its local id. */
export const enumsReferences = sqliteTable(
  'enumsReferences',
  {
    id: localId(),
    activity_local_id: text(),
    activity_table_name: text(),
    enum_id: text(),
    ...timestamps,
  },
  (table) => [index('enumsReferences_enum_id').on(table.enum_id)],
);

/** What a task can be linked to. */
export const entityType = sqliteTable('entityType', {
  id: localId(),
  key: text(),
  nameToDisplay: text(),
  icon: text(),
  sortOrder: num(),
  ...timestamps,
});

export const forms = sqliteTable('forms', {
  id: localId(),
  name: text(),
  /** What kinds of activity and their rows call the form. */
  dataKey: text(),
  description: text(),
  forms: json<FormField[][]>(),
  sv_id: num(),
  ...timestamps,
});

export const activityType = sqliteTable('activityType', {
  id: localId(),
  sv_id: num.optional(),
  name: text.optional(),
  formKey: text.optional(),
  isHidden: flag(),
  isNew: flag(),
  smartCard: json<unknown>(),
  /** Names the screen, the icon and the texts of the kind. */
  activityKey: text(),
  svgIcon: text(),
  ...timestamps,
});

export const maintenanceType = sqliteTable('maintenanceType', {
  id: localId(),
  name: text(),
  sv_id: num(),
  description: text(),
  ...timestamps,
});
