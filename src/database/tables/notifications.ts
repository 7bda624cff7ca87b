import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, json, localPrimaryKey, num, text, timestamps } from '../columnTypes';
import type { NotificationAnimal } from './jsonColumnContents';

export const notification = sqliteTable('notification', {
  id: localPrimaryKey(),
  /** The server id of the notification, which is also the server id of its task. */
  sv_id: num(),
  /** The name of the task: a translation key, or the text that a user has entered. */
  taskName: text(),
  taskTypeId: num(),
  dueDate: date(),
  isRead: num(),
  isView: num(),
  isClickable: num(),
  activityTypeId: text(),
  animals: json<NotificationAnimal[]>(),
  /** 1 if the notification has changes that were not sent yet. */
  updated: num(),
  isSystemGenerated: num(),
  taskStatus: num(),
  ...timestamps,
});
