import { and, eq, or, type SQL } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { finance, financeDetail, financeType } from '@/database/tables/money';
import { WAITING } from '../shared/serverIds';

const waits = eq(finance.sv_id, WAITING);

/** Also what was deleted here, if the back end may have it: it has yet to hear of that. */
export const unsentMoney = and(
  waits,
  or(eq(finance.isDeleted, false), eq(finance.isUnanswered, true)),
) as SQL;

export const FinanceManager = tableManager(finance, {
  changedHere: and(waits, eq(finance.isDeleted, true)) as SQL,
});
/** What money is earned with and spent on. */
export const FinanceDetailManager = tableManager(financeDetail);
export const FinanceTypeManager = tableManager(financeType);
