import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, localPrimaryKey, num, text } from '../columnTypes';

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
