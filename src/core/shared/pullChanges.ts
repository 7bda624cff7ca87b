import { getTableName } from 'drizzle-orm';
import type { NewRow, SyncedTable, tableManager } from '@/database/tableManager';
import { type Watermark, watermarks } from '@/database/watermarks';
import type { Envelope } from '@/services/http/envelope';
import type { Since } from '@/services/records';
import { getDateTimeToUtc } from '@/utils/dates';
import { pullWhole } from './pullWhole';
import { readable } from './readable';
import { inTurn } from './singleFlight';

/** How lists whose mark is the back end's clock are asked: for all, or for what changed since then. */
export const changedSince = (mark: Watermark | undefined): Since =>
  mark ? { ModifiedOn: getDateTimeToUtc(mark.time) } : {};

/** Brings a short list: whole the first time, then what has changed since. */
export const pullChanges = <Table extends SyncedTable, Record>(
  manager: ReturnType<typeof tableManager<Table>>,
  ask: (since: Since) => Promise<Envelope<Record[]>>,
  row: (record: Record) => NewRow<Table>,
) =>
  inTurn(async () => {
    const key = getTableName(manager.table);
    const since = changedSince(await watermarks.get(key));
    await pullWhole([key], ask(since), (writer, records) =>
      manager.storePulled(writer, readable(records, row)),
    );
  });
