import { eq } from 'drizzle-orm';
import { database } from '@/database/database';
import { financeDetail } from '@/database/tables/finance';
import { createAsyncAction } from '@/store/asyncAction';
import { getTimestampsOfNewRow } from './financeRecords';
import { getFinanceTypeName } from './mapping';
import { FinanceCategoryManager } from './tableManagers';

/** Returns the categories of incomes or of expenses. */
export const getFinanceDetails = (financeTypeId: number) =>
  FinanceCategoryManager.where(eq(financeDetail.financeTypeId, financeTypeId));

/**
 * Adds a category of incomes or expenses. Finance records refer to the category by local id until
 * it has a server id.
 */
export const addFinanceDetail = createAsyncAction(
  'ADD_FINANCE_DETAIL',
  async (name: string, financeTypeId: number) => {
    const row = {
      description: name.trim(),
      financeTypeId,
      financeType: getFinanceTypeName(financeTypeId),
    };
    const [added] = await database.write((writer) =>
      FinanceCategoryManager.insert(writer, [{ ...row, ...getTimestampsOfNewRow() }]),
    );
    return added;
  },
);
