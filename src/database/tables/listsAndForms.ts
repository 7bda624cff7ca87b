import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, json, localPrimaryKey, num, text, timestamps } from '../columnTypes';
import type { FormField } from './jsonColumnContents';

/** The values of all dropdown lists, grouped by `entityType`. */
export const enums = sqliteTable('enums', {
  id: localPrimaryKey(),
  entityType: text(),
  sv_id: num(),
  name: text(),
  /**
   * For a duration or reminder of tasks, the number of minutes; for a task type, the id of its
   * activity type.
   */
  description: text(),
  specieId: num(),
  isEditable: num(),
  isDelete: num(),
  /** 1 if the list value was renamed or deleted on this device and the change was not sent yet. */
  isUpdate: num(),
  /**
   * True if a new list value was sent to the server, but the response is missing. The server may have
   * stored the value.
   */
  wasSent: flag(),
  dataKey: text(),
  ...timestamps,
});

export const forms = sqliteTable('forms', {
  id: localPrimaryKey(),
  name: text(),
  /**
   * The key by which activity types (in `formKey`) and activities (in `formDataKey`) refer to the
   * form.
   */
  dataKey: text(),
  description: text(),
  forms: json<FormField[][]>(),
  sv_id: num(),
  ...timestamps,
});

export const activityType = sqliteTable('activityType', {
  id: localPrimaryKey(),
  sv_id: num.optional(),
  name: text.optional(),
  formKey: text.optional(),
  isHidden: flag(),
  isNew: flag(),
  smartCard: json<unknown>(),
  /** Decides which screen, icon and texts the app uses for this activity type. */
  activityKey: text(),
  svgIcon: text(),
  ...timestamps,
});

export const maintenanceType = sqliteTable('maintenanceType', {
  id: localPrimaryKey(),
  name: text(),
  sv_id: num(),
  description: text(),
  ...timestamps,
});
