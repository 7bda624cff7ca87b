import { and, eq, type SQL } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { finance, financeDetail, financeType } from '@/database/tables/money';
import { WAITING } from '../shared/serverIds';

export const FinanceManager = tableManager(finance, {
  // It may have arrived before it was deleted here: then the back end has yet to hear of that.
  changedHere: and(eq(finance.isDeleted, true), eq(finance.sv_id, WAITING)) as SQL,
});
/** What money is earned with and spent on. */
export const FinanceDetailManager = tableManager(financeDetail);
export const FinanceTypeManager = tableManager(financeType);
