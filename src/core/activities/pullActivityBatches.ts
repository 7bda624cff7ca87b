import { createTableManager } from '@/database/tableManager';
import { batches } from '@/database/tables/activityBatches';
import { api } from '@/services/api';
import type { BatchRecord } from '@/services/apiTypes';
import { createChangesPull } from '../shared/createChangesPull';
import { toCommonColumns } from '../shared/serverFieldsToColumns';
import { toTimestamp } from './mechanism/dateConversion';

export const BatchManager = createTableManager(batches);

/** Pulls changed batches. A batch is one save of an activity form. */
export const getBatches = createChangesPull(
  BatchManager,
  api.GET_BATCHES,
  (record: BatchRecord) => ({
    ...toCommonColumns(record),
    guid: record.guid,
    userId: record.userId,
    activityTypeId: record.activityTypeId,
    activityDate: toTimestamp(record.activityDate),
    notes: record.notes ?? '',
  }),
);
