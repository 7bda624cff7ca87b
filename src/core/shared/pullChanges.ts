import { getTableName } from 'drizzle-orm';
import type { NewRow, SyncedTable, tableManager } from '@/database/tableManager';
import type { Envelope } from '@/services/http/envelope';
import type { Since } from '@/services/records';
import { getDateTimeToUtc } from '@/utils/dates';
import { pull } from './pull';
import { readable } from './readable';
import { singleFlight } from './singleFlight';

/** Brings a short list: whole the first time, then what has changed since. */
export const pullChanges = <Table extends SyncedTable, Record>(
  manager: ReturnType<typeof tableManager<Table>>,
  ask: (since: Since) => Promise<Envelope<Record[]>>,
  row: (record: Record) => NewRow<Table>,
) =>
  singleFlight(() =>
    pull({
      key: getTableName(manager.table),
      ask: (since) => ask(since ? { ModifiedOn: getDateTimeToUtc(since.time) } : {}),
      read: ({ result, currentUtcDateTime }) => ({ items: result, stamp: currentUtcDateTime }),
      store: (writer, records) => manager.storePulled(writer, readable(records, row)),
    }),
  );
