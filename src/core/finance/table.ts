import { eq } from 'drizzle-orm';
import { and, or } from '@/database/conditions';
import { tableManager } from '@/database/tableManager';
import { finance, financeDetail, financeType } from '@/database/tables/money';
import { WAITING } from '../shared/serverIds';

const waits = eq(finance.sv_id, WAITING);

/** Also what was deleted here, if the back end may have it: it has yet to hear of that. */
export const unsentMoney = and(
  waits,
  or(eq(finance.isDeleted, false), eq(finance.isUnanswered, true)),
);

export const FinanceManager = tableManager(finance, {
  changedHere: and(waits, eq(finance.isDeleted, true)),
});
/** What money is earned with and spent on. */
export const FinanceDetailManager = tableManager(financeDetail);
export const FinanceTypeManager = tableManager(financeType);
