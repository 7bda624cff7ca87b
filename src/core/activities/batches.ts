import { tableManager } from '@/database/tableManager';
import { batches } from '@/database/tables/activities';
import { api } from '@/services/api';
import type { BatchRecord } from '@/services/apiTypes';
import { pullChanges } from '../shared/pullChanges';
import { commonColumns } from '../shared/recordColumns';
import { toTimestamp } from './mechanism/dates';

export const BatchManager = tableManager(batches);

/** Brings the batches that have changed. */
export const getBatches = pullChanges(BatchManager, api.GET_BATCHES, (record: BatchRecord) => ({
  ...commonColumns(record),
  guid: record.guid,
  userId: record.userId,
  activityTypeId: record.activityTypeId,
  activityDate: toTimestamp(record.activityDate),
  notes: record.notes ?? '',
}));
