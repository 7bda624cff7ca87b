import type { ListKey } from '@/components/fields/listItem';
import { getDate } from '@/utils/dates';

/** Values of the form for adding an income or expense. */
export interface FinanceFormValues {
  FINANCE_TYPE: number | null;
  INCOME_EXPENSE_DETAIL: ListKey;
  RECORD_DATE: Date;
  DATE_OF_PAYMENT: Date;
  COST_PRICE: string;
  FINANCE_VENDOR: ListKey;
  FINANCE_CUSTOMER: ListKey;
  NOTES: string;
}

export const newFinanceValues = (): FinanceFormValues => ({
  FINANCE_TYPE: null,
  INCOME_EXPENSE_DETAIL: '',
  RECORD_DATE: getDate(),
  DATE_OF_PAYMENT: getDate(),
  COST_PRICE: '',
  FINANCE_VENDOR: '',
  FINANCE_CUSTOMER: '',
  NOTES: '',
});
