import { api } from '@/services/api';
import type { BatchRecord } from '@/services/apiTypes';
import { createUnpagedChangesPull } from '../shared/createUnpagedChangesPull';
import { toCommonColumns } from '../shared/serverFieldsToColumns';
import { BatchManager } from './activityBatchManager';
import { toMillisecondsOrZero } from './mechanism/dateConversion';

/** Pulls changed batches. A batch is one save of an activity form. */
export const getBatches = createUnpagedChangesPull(
  BatchManager,
  api.GET_BATCHES,
  (record: BatchRecord) => ({
    ...toCommonColumns(record),
    guid: record.guid,
    userId: record.userId,
    activityTypeId: record.activityTypeId,
    activityDate: toMillisecondsOrZero(record.activityDate),
    notes: record.notes ?? '',
  }),
);
