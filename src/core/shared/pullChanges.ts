import { getTableName } from 'drizzle-orm';
import type { NewRow, SyncedTable, tableManager } from '@/database/tableManager';
import { type Watermark, watermarks } from '@/database/watermarks';
import type { ModifiedSinceQuery } from '@/services/apiTypes';
import type { Envelope } from '@/services/http/responseEnvelope';
import { getDateTimeToUtc } from '@/utils/dates';
import { mapSkippingErrors } from './mapSkippingErrors';
import { pullUnpaged } from './pullUnpaged';
import { shareNextRun } from './singleFlight';

/** How lists whose mark is the back end's clock are asked: for all, or for what changed since then. */
export const modifiedSinceParameters = (mark: Watermark | undefined): ModifiedSinceQuery =>
  mark ? { ModifiedOn: getDateTimeToUtc(mark.time) } : {};

/** Brings a short list: whole the first time, then what has changed since. */
export const pullChanges = <Table extends SyncedTable, Record>(
  manager: ReturnType<typeof tableManager<Table>>,
  ask: (since: ModifiedSinceQuery) => Promise<Envelope<Record[]>>,
  row: (record: Record) => NewRow<Table>,
) =>
  shareNextRun(async () => {
    const key = getTableName(manager.table);
    const since = modifiedSinceParameters(await watermarks.get(key));
    await pullUnpaged([key], ask(since), (writer, records) =>
      manager.storePulled(writer, mapSkippingErrors(records, row)),
    );
  });
