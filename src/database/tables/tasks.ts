import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, flag, json, localPrimaryKey, num, text, timestamps } from '../columnTypes';

export const calendars = sqliteTable('calendars', {
  id: localPrimaryKey(),
  sv_id: num(),
  taskTypeId: num(),
  taskStatusId: num(),
  description: text(),
  /** The id of the activity type that is due, or "0" for tasks without an activity. */
  taskTypeDesc: text(),
  name: text(),
  remindMeDate: date(),
  dueDate: date(),
  isSystemGenerated: num(),
  isDeleted: flag(),
  /**
   * True if the task has unsent changes and the server may already have an earlier version of it.
   */
  isUpdated: flag(),
  /** The server's values of those columns and links of the task that have unsent changes. */
  changedFrom: json.optional<Record<string, unknown> & { links?: string[] }>(),
  durationId: num(),
  ...timestamps,
});
