/*
 * Defines the local table of activity batches and its pull from the server. The pull combines the
 * table manager, the request and a function that maps one server record to a row, in which missing
 * notes become an empty text.
 */
import { createTableManager } from '@/database/createTableManager';
import { batches } from '@/database/tables/activityBatches';
import { api } from '@/services/api';
import type { BatchRecord } from '@/services/apiTypes';
import { createUnpagedChangesPull } from '../shared/pullUnpaged';
import { toCommonColumns } from '../shared/serverRecordsToRows';
import { toMillisecondsOrZero } from './mechanism/dateConversion';

/**
 * Must stand before `getBatches`, which takes it as an argument while the module loads.
 */
export const BatchManager = createTableManager(batches);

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
