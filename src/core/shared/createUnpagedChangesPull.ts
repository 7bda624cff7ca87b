import { getTableName } from 'drizzle-orm';
import type { createTableManager, NewRow, SyncedTable } from '@/database/createTableManager';
import { type Watermark, watermarks } from '@/database/pullWatermarks';
import type { ModifiedSinceQuery } from '@/services/apiTypes';
import type { Envelope } from '@/services/http/responseEnvelopeAndErrors';
import { getDateTimeToUtc } from '@/utils/formatDatesForServer';
import { mapSkippingErrors } from './mapSkippingErrors';
import { pullUnpaged } from './pullUnpaged';
import { shareNextRun } from './singleFlight';

/**
 * Returns the request parameters for the records that were changed since a watermark, which is the
 * time up to which changes were already pulled. Without a watermark, the server returns all
 * records.
 */
export const getModifiedSinceParameters = (watermark: Watermark | undefined): ModifiedSinceQuery =>
  watermark ? { ModifiedOn: getDateTimeToUtc(watermark.time) } : {};

/**
 * Returns a function that pulls a list which the server sends as a whole, without pages. The first
 * pull fetches all records, later pulls only changed ones.
 */
export const createUnpagedChangesPull = <Table extends SyncedTable, Record>(
  manager: ReturnType<typeof createTableManager<Table>>,
  request: (since: ModifiedSinceQuery) => Promise<Envelope<Record[]>>,
  toRow: (record: Record) => NewRow<Table>,
) =>
  shareNextRun(async () => {
    const key = getTableName(manager.table);
    const since = getModifiedSinceParameters(await watermarks.get(key));
    await pullUnpaged([key], request(since), (writer, records) =>
      manager.storePulled(writer, mapSkippingErrors(records, toRow)),
    );
  });
