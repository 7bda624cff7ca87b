import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, json, localId, num, stamps, text } from '../columns';
import type { FormField } from './types';

export const enums = sqliteTable('enums', {
  id: localId(),
  entityType: text(),
  sv_id: num(),
  name: text(),
  description: text(),
  specieId: num(),
  isEditable: num(),
  isDelete: num(),
  isUpdate: num(),
  dataKey: text(),
  ...stamps,
});

export const enumsReferences = sqliteTable(
  'enumsReferences',
  {
    id: localId(),
    activity_local_id: text(),
    activity_table_name: text(),
    enum_id: text(),
    ...stamps,
  },
  (table) => [index('enumsReferences_enum_id').on(table.enum_id)],
);

export const entityType = sqliteTable('entityType', {
  id: localId(),
  key: text(),
  nameToDisplay: text(),
  icon: text(),
  sortOrder: num(),
  ...stamps,
});

export const forms = sqliteTable('forms', {
  id: localId(),
  name: text(),
  dataKey: text(),
  description: text(),
  forms: json<FormField[][]>(),
  sv_id: num(),
  ...stamps,
});

export const activityType = sqliteTable('activityType', {
  id: localId(),
  sv_id: num.optional(),
  name: text.optional(),
  formKey: text.optional(),
  isHidden: flag(),
  isNew: flag(),
  smartCard: json<unknown>(),
  activityKey: text(),
  svgIcon: text(),
  ...stamps,
});

export const maintenanceType = sqliteTable('maintenanceType', {
  id: localId(),
  name: text(),
  sv_id: num(),
  description: text(),
  ...stamps,
});
