import { index, sqliteTable } from 'drizzle-orm/sqlite-core';
import { date, localPrimaryKey, num, text, timestamps } from '../columnTypes';

/**
 * A batch is one save of an activity form. The rows that it has created in the activity tables
 * contain its local id in `activityBatch`.
 */
export const batches = sqliteTable(
  'batches',
  {
    id: localPrimaryKey(),
    sv_id: num(),
    guid: text(),
    userId: num(),
    activityTypeId: num(),
    activityDate: date(),
    notes: text(),
    ...timestamps,
  },
  (table) => [
    index('batches_sv_id').on(table.sv_id),
    index('batches_activityDate').on(table.activityDate),
  ],
);
