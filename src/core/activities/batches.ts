import { tableManager } from '@/database/tableManager';
import { batches } from '@/database/tables/activities';
import { api } from '@/services/api';
import type { BatchRecord } from '@/services/records';
import { getDateTimeToUtc } from '@/utils/dates';
import { pull } from '../shared/pull';
import { readable } from '../shared/readable';
import { singleFlight } from '../shared/singleFlight';
import { instant } from './dates';

export const BatchManager = tableManager(batches);

const row = (record: BatchRecord) => ({
  sv_id: record.id,
  guid: record.guid,
  userId: record.userId,
  activityTypeId: record.activityTypeId,
  activityDate: instant(record.activityDate),
  notes: record.notes ?? '',
  created_at: instant(record.createdOn),
  updated_at: instant(record.modifiedOn),
});

export const getBatches = singleFlight(() =>
  pull({
    key: 'batches',
    ask: (since) => api.GET_BATCHES(since ? { ModifiedOn: getDateTimeToUtc(since.time) } : {}),
    read: ({ result, currentUtcDateTime }) => ({ items: result, stamp: currentUtcDateTime }),
    store: (writer, records) => BatchManager.storePulled(writer, readable(records, row)),
  }),
);
