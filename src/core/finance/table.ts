import { and, eq, type SQL } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { finance, financeDetail, financeType } from '@/database/tables/money';
import { unansweredIn } from './unanswered';

/** A record that may have arrived before it was deleted here: the back end has to hear of that. */
export const deletionWaits = and(eq(finance.isDeleted, true), unansweredIn(finance).noted) as SQL;

export const FinanceManager = tableManager(finance, { changedHere: deletionWaits });
/** What money is earned with and spent on. */
export const FinanceDetailManager = tableManager(financeDetail);
export const FinanceTypeManager = tableManager(financeType);
