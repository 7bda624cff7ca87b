import { sqliteTable } from 'drizzle-orm/sqlite-core';
import { localPrimaryKey, num, text } from '../columnTypes';

export const financeDetail = sqliteTable('financeDetail', {
  id: localPrimaryKey(),
  description: text(),
  sv_id: num(),
  created_at: num(),
  updated_at: num(),
  financeType: text(),
  financeTypeId: num(),
});
