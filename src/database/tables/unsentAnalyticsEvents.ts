import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { flag, localPrimaryKey, text } from '../columnTypes';

/** Analytics events that were tracked offline and are sent later. */
export const mixPanel = sqliteTable('mixPanel', {
  id: localPrimaryKey(),
  eventName: text(),
  properties: text(),
  isSync: flag(),
});
