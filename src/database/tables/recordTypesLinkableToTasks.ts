import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { localPrimaryKey, num, text, timestamps } from '../columnTypes';

/** The types of records to which a task can be linked, such as animals. */
export const entityType = sqliteTable('entityType', {
  id: localPrimaryKey(),
  key: text(),
  nameToDisplay: text(),
  icon: text(),
  sortOrder: num(),
  ...timestamps,
});
