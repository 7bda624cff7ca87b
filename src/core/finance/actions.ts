import { inArray } from 'drizzle-orm';
import { database } from '@/database/database';
import { finance } from '@/database/tables/money';
import { api } from '@/services/api';
import { accepted } from '@/services/http/envelope';
import { asyncAction } from '@/store/asyncAction';
import type { Finance } from '@/store/rows';
import { WAITING } from '../shared/serverIds';
import { FinanceMapDTOTOModel, type NewFinance, typeName } from './mapping';
import { financePush } from './push';
import { FinanceDetailManager, FinanceManager } from './table';
import { mayHaveArrived } from './unanswered';

const stamps = () => ({ created_at: Date.now(), updated_at: Date.now() });

/** Books an income or expense on the phone; the next sync sends it. */
export const addNewFinance = asyncAction('ADD_FINANCE', async (record: NewFinance) => {
  const row = { ...FinanceMapDTOTOModel(record), ...stamps() };
  const [booked] = await database.write((writer) => FinanceManager.insert(writer, [row]));
  return booked as Finance;
});

/** Adds a category, which records may name at once by its local id. */
export const addFinanceDetail = asyncAction(
  'ADD_FINANCE_DETAIL',
  async (name: string, financeTypeId: number) => {
    const row = { description: name.trim(), financeTypeId, financeType: typeName(financeTypeId) };
    const [added] = await database.write((writer) =>
      FinanceDetailManager.insert(writer, [{ ...row, ...stamps() }]),
    );
    return added;
  },
);

/** Needs the back end for those that it knows. */
export const deleteFinance = asyncAction('DELETE_FINANCE', async (records: Finance[]) => {
  const rows = records.map(({ id }) => id);
  // The back end may have what is on its way just now. If it can't be asked, the deletion waits.
  if (await mayHaveArrived(rows)) await financePush.push();
  // A push may have made known what was shown as new.
  const now = await FinanceManager.byLocalIds(rows);
  const ids = now.map(({ sv_id }) => sv_id).filter((id) => id !== WAITING);
  if (ids.length > 0) accepted(await api.DELETE_FINANCE({ ids }));
  await database.write((writer) =>
    FinanceManager.patch(writer, inArray(finance.id, rows), { isDeleted: true }),
  );
});
