import { tableManager } from '@/database/tableManager';
import { finance, financeDetail, financeType } from '@/database/tables/money';

export const FinanceManager = tableManager(finance);
/** What money is earned with and spent on. */
export const FinanceDetailManager = tableManager(financeDetail);
export const FinanceTypeManager = tableManager(financeType);
