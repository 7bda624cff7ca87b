import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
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

export const calendarEntity = sqliteTable(
  'calendarEntity',
  {
    id: localPrimaryKey(),
    taskId: num(),
    taskTypeId: num(),
    taskTypeDesc: text(),
    taskLocalId: text(),
    entityId: num(),
    entityLocalId: text(),
    /**
     * The type of the record to which the task is linked: "Cattle" for an animal, "ApplicationUser"
     * for a worker.
     */
    entityName: text(),
    statusId: num(),
    /** The local id of the task to which the link belongs. */
    calendar_id: text(),
    isUpdated: flag(),
  },
  (table) => [index('calendarEntity_calendar_id').on(table.calendar_id)],
);

/** The types of records to which a task can be linked, such as animals. */
export const entityType = sqliteTable('entityType', {
  id: localPrimaryKey(),
  key: text(),
  nameToDisplay: text(),
  icon: text(),
  sortOrder: num(),
  ...timestamps,
});
