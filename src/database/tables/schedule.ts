import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, flag, json, localId, num, text, timestamps } from '../columns';
import type { NotificationAnimal } from './jsonTypes';

export const calendars = sqliteTable('calendars', {
  id: localId(),
  sv_id: num(),
  taskTypeId: num(),
  taskStatusId: num(),
  description: text(),
  /** The kind of activity that is due, as text; 0 stands for any. */
  taskTypeDesc: text(),
  name: text(),
  remindMeDate: date(),
  dueDate: date(),
  isSystemGenerated: num(),
  isDeleted: flag(),
  /** A change to a task that the back end knows waits to be sent. */
  isUpdated: flag(),
  /**
   * What the back end holds where somebody has changed a task that it knows, by column; its links by
   * their names.
   */
  changedFrom: json.optional<Record<string, unknown> & { links?: string[] }>(),
  durationId: num(),
  ...timestamps,
});

export const calendarEntity = sqliteTable(
  'calendarEntity',
  {
    id: localId(),
    taskId: num(),
    taskTypeId: num(),
    taskTypeDesc: text(),
    taskLocalId: text(),
    entityId: num(),
    entityLocalId: text(),
    /** "Cattle" or "ApplicationUser", who is a worker. */
    entityName: text(),
    statusId: num(),
    /** The task's local id. */
    calendar_id: text(),
    isUpdated: flag(),
  },
  (table) => [index('calendarEntity_calendar_id').on(table.calendar_id)],
);

export const notification = sqliteTable('notification', {
  id: localId(),
  /** Also the server id of the task that it tells of. */
  sv_id: num(),
  /** A translation key, or the name that a user gave the task. */
  taskName: text(),
  taskTypeId: num(),
  dueDate: date(),
  isRead: num(),
  isView: num(),
  isClickable: num(),
  activityTypeId: text(),
  animals: json<NotificationAnimal[]>(),
  /** 1 while a change waits to be sent. */
  updated: num(),
  isSystemGenerated: num(),
  taskStatus: num(),
  ...timestamps,
});
