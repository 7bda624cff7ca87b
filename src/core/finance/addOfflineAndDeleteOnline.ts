import { eq, inArray } from 'drizzle-orm';
import { database } from '@/database/database';
import { and } from '@/database/sqlConditions';
import { finance } from '@/database/tables/financeRecordsAndTypes';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import type { Finance } from '@/store/recordTypes';
import { NO_SERVER_ID } from '../shared/serverIds';
import { addFinanceRecord } from './addFinanceRecord';
import type { NewFinanceRecord } from './mapping';
import { FinanceManager } from './tableManagers';

/** Adds an income or expense to the local database. The next sync sends it. */
export const addNewFinance = createAsyncAction('ADD_FINANCE', async (record: NewFinanceRecord) => {
  const [added] = await database.write((writer) => addFinanceRecord(writer, record));
  return added as Finance;
});

async function deleteRecords(localIds: string[]): Promise<void> {
  const serverIds = (await FinanceManager.byLocalIds(localIds)).map(({ sv_id }) => sv_id);
  const knownToServer = serverIds.filter((id) => id !== NO_SERVER_ID);
  if (knownToServer.length > 0) requireSuccess(await api.DELETE_FINANCE({ ids: knownToServer }));
  const left = await database.write(async (writer) => {
    const chosen = inArray(finance.id, localIds);
    const withSameServerId = and(chosen, inArray(finance.sv_id, serverIds));
    await FinanceManager.updateWhere(writer, withSameServerId, { isDeleted: true });
    return FinanceManager.where(and(chosen, eq(finance.isDeleted, false)), writer);
  });
  // A sync has sent these finance records while the code above was deleting the unsent records.
  // They now have server ids, so they must be deleted on the server, too.
  if (left.length > 0) await deleteRecords(left.map(({ id }) => id));
}

/** Deletes finance records. Records that have a server id can only be deleted online. */
export const deleteFinance = createAsyncAction('DELETE_FINANCE', (records: Finance[]) =>
  deleteRecords(records.map(({ id }) => id)),
);
