import { getTableName } from 'drizzle-orm';
import type { createTableManager, NewRow, SyncedTable } from '@/database/createTableManager';
import { database, type Writer } from '@/database/database';
import { type Watermark, watermarks } from '@/database/pullWatermarks';
import type { ModifiedSinceQuery } from '@/services/apiTypes';
import { type Envelope, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createSessionGuard } from '@/services/session/sessionGuard';
import { getCurrentUtcDateTime, getDateTimeToUtc } from '@/utils/formatDatesForServer';
import { shareNextRun } from '@/utils/promises';
import { mapSkippingErrors } from './serverRecordsToRows';

/**
 * Stores a server response that contains all records at once. Also stores the server's time as the
 * time up to which the tables were pulled (their watermark), or the time of the request if the
 * response contains no time. If `store` returns `false` because the response lacks the records, no
 * time is stored, and the next sync requests them again.
 */
export async function pullUnpaged<Result>(
  watermarkKeys: readonly string[],
  request: Promise<Envelope<Result>>,
  store: (writer: Writer, result: Result) => Promise<unknown>,
): Promise<void> {
  const requestedAt = getCurrentUtcDateTime();
  const stillSignedIn = createSessionGuard();
  const { result, currentUtcDateTime } = requireSuccess(await request);
  await database.write(async (writer) => {
    stillSignedIn();
    if ((await store(writer, result)) === false) return;
    for (const key of watermarkKeys)
      await watermarks.set(writer, key, currentUtcDateTime || requestedAt);
  });
}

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
