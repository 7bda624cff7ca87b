import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, flag, json, localId, num, stamps, text } from '../columns';
import type { NotificationAnimal } from './types';

export const calendars = sqliteTable('calendars', {
  id: localId(),
  sv_id: num(),
  taskTypeId: num(),
  taskStatusId: num(),
  description: text(),
  taskTypeDesc: text(),
  name: text(),
  remindMeDate: date(),
  dueDate: date(),
  isSystemGenerated: num(),
  isDeleted: flag(),
  isUpdated: flag(),
  durationId: num(),
  ...stamps,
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
    entityName: text(),
    statusId: num(),
    calendar_id: text(),
    isUpdated: flag(),
  },
  (table) => [index('calendarEntity_calendar_id').on(table.calendar_id)],
);

export const notification = sqliteTable('notification', {
  id: localId(),
  sv_id: num(),
  taskName: text(),
  taskTypeId: num(),
  dueDate: date(),
  isRead: num(),
  isView: num(),
  isClickable: num(),
  activityTypeId: text(),
  animals: json<NotificationAnimal[]>(),
  updated: num(),
  isSystemGenerated: num(),
  taskStatus: num(),
  ...stamps,
});
