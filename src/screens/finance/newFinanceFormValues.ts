import type { ListItemKey } from '@/components/fields/listItemIdsAndNames';
import { getDate } from '@/utils/dateArithmetic';

/** Values of the form for adding an income or expense. */
export interface FinanceFormValues {
  FINANCE_TYPE: number | null;
  INCOME_EXPENSE_DETAIL: ListItemKey;
  RECORD_DATE: Date;
  DATE_OF_PAYMENT: Date;
  COST_PRICE: string;
  FINANCE_VENDOR: ListItemKey;
  FINANCE_CUSTOMER: ListItemKey;
  NOTES: string;
}

export const createInitialFinanceFormValues = (): FinanceFormValues => ({
  FINANCE_TYPE: null,
  INCOME_EXPENSE_DETAIL: '',
  RECORD_DATE: getDate(),
  DATE_OF_PAYMENT: getDate(),
  COST_PRICE: '',
  FINANCE_VENDOR: '',
  FINANCE_CUSTOMER: '',
  NOTES: '',
});
