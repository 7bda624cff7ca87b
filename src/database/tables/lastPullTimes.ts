import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, localPrimaryKey, text, timestamps } from '../columnTypes';

/**
 * Contains one row for each pulled table, with the time up to which its changes were pulled. The
 * row `UISync` contains the time of the last successful sync.
 */
export const metaData = sqliteTable('metaData', {
  id: localPrimaryKey(),
  table_name: text(),
  last_modifed: date(),
  /** The time from `last_modifed` as text, exactly as the server has sent it. */
  lastRecord: text(),
  ...timestamps,
});
