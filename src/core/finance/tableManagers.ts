import { eq } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { and, or } from '@/database/sqlConditions';
import { finance, financeDetail, financeType } from '@/database/tables/finance';
import { NO_SERVER_ID } from '../shared/serverIds';

const hasNoServerId = eq(finance.sv_id, NO_SERVER_ID);

/**
 * Matches finance records that must be sent to the server. Deleted records are included only if the
 * server may have stored them although its response was lost.
 */
export const unsentFinanceCondition = and(
  hasNoServerId,
  or(eq(finance.isDeleted, false), eq(finance.isUnanswered, true)),
);

export const FinanceManager = createTableManager(finance, {
  pendingChange: and(unsentFinanceCondition, eq(finance.isDeleted, true)),
});
/** The categories of incomes and expenses. */
export const FinanceCategoryManager = createTableManager(financeDetail);
export const FinanceTypeManager = createTableManager(financeType);
