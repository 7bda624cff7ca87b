import { eq } from 'drizzle-orm';
import { and, or } from '@/database/conditions';
import { tableManager } from '@/database/tableManager';
import { finance, financeDetail, financeType } from '@/database/tables/finance';
import { NO_SERVER_ID } from '../shared/serverIds';

const waits = eq(finance.sv_id, NO_SERVER_ID);

/** Also what was deleted here, if the back end may have it: it has yet to hear of that. */
export const isUnsentFinance = and(
  waits,
  or(eq(finance.isDeleted, false), eq(finance.isUnanswered, true)),
);

export const FinanceManager = tableManager(finance, {
  pendingChange: and(waits, eq(finance.isDeleted, true)),
});
/** What money is earned with and spent on. */
export const FinanceDetailManager = tableManager(financeDetail);
export const FinanceTypeManager = tableManager(financeType);
