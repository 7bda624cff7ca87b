import { tableManager } from '@/database/tableManager';
import { batches } from '@/database/tables/activities';
import { api } from '@/services/api';
import type { BatchRecord } from '@/services/records';
import { identity } from '../shared/described';
import { pullChanges } from '../shared/pullChanges';
import { instant } from './mechanism/dates';

export const BatchManager = tableManager(batches);

/** Brings the batches that have changed. */
export const getBatches = pullChanges(BatchManager, api.GET_BATCHES, (record: BatchRecord) => ({
  ...identity(record),
  guid: record.guid,
  userId: record.userId,
  activityTypeId: record.activityTypeId,
  activityDate: instant(record.activityDate),
  notes: record.notes ?? '',
}));
