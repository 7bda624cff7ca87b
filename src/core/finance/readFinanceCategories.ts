import { eq } from 'drizzle-orm';
import { financeDetail } from '@/database/tables/financeCategories';
import { FinanceCategoryManager } from './tableManagers';

/** Returns the categories of incomes or of expenses. */
export const getFinanceDetails = (financeTypeId: number) =>
  FinanceCategoryManager.where(eq(financeDetail.financeTypeId, financeTypeId));
