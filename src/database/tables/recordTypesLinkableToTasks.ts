import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { localId, num, text, timestamps } from '../columnTypes';

/** The types of records to which a task can be linked, such as animals. */
export const entityType = sqliteTable('entityType', {
  id: localId(),
  key: text(),
  nameToDisplay: text(),
  icon: text(),
  sortOrder: num(),
  ...timestamps,
});
