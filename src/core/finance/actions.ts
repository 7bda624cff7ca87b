import { eq, inArray } from 'drizzle-orm';
import { and } from '@/database/conditions';
import { database } from '@/database/database';
import { finance } from '@/database/tables/finance';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { asyncAction } from '@/store/asyncAction';
import type { Finance } from '@/store/rows';
import { NO_SERVER_ID } from '../shared/serverIds';
import { addFinanceRecord, getCurrentTimestamps } from './addFinanceRecord';
import { financeTypeNameById, type NewFinance } from './mapping';
import { FinanceDetailManager, FinanceManager } from './tableManagers';

/** Books an income or expense on the phone; the next sync sends it. */
export const addNewFinance = asyncAction('ADD_FINANCE', async (record: NewFinance) => {
  const [booked] = await database.write((writer) => addFinanceRecord(writer, record));
  return booked as Finance;
});

/** Adds a category, which records may name at once by its local id. */
export const addFinanceDetail = asyncAction(
  'ADD_FINANCE_DETAIL',
  async (name: string, financeTypeId: number) => {
    const row = {
      description: name.trim(),
      financeTypeId,
      financeType: financeTypeNameById(financeTypeId),
    };
    const [added] = await database.write((writer) =>
      FinanceDetailManager.insert(writer, [{ ...row, ...getCurrentTimestamps() }]),
    );
    return added;
  },
);

async function remove(rows: string[]): Promise<void> {
  const ids = (await FinanceManager.byLocalIds(rows)).map(({ sv_id }) => sv_id);
  const known = ids.filter((id) => id !== NO_SERVER_ID);
  if (known.length > 0) requireSuccess(await api.DELETE_FINANCE({ ids: known }));
  const left = await database.write(async (writer) => {
    const chosen = inArray(finance.id, rows);
    const asAsked = and(chosen, inArray(finance.sv_id, ids));
    await FinanceManager.updateWhere(writer, asAsked, { isDeleted: true });
    return FinanceManager.where(and(chosen, eq(finance.isDeleted, false)), writer);
  });
  // A push has made them known meanwhile.
  if (left.length > 0) await remove(left.map(({ id }) => id));
}

/** Needs the back end for those that it knows; of others it hears with the next push. */
export const deleteFinance = asyncAction('DELETE_FINANCE', (records: Finance[]) =>
  remove(records.map(({ id }) => id)),
);
