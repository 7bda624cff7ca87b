import type { FinanceOptionRecord, FinanceRecord } from '@/services/ranchApiTypes';
import { getUnixTimestamp } from '@/utils/dateArithmetic';
import type { DateValue } from '@/utils/parseDates';
import { stringIsEmpty } from '@/utils/texts';
import { toCommonColumns } from '../shared/serverRecordsToRows';

const FINANCE_TYPES = [
  { name: 'Income', sv_id: 1 },
  { name: 'Expense', sv_id: 2 },
] as const;

/** An income or expense that a user has entered or that results from an activity. */
export interface NewFinanceRecord {
  amount: number;
  financeTypeId: number;
  financeType: string;
  /** The name of the income or expense category. */
  financeDetails: string;
  /** The server id of the category. It is 0 while the category has only a local id. */
  financeDetailId: number;
  financeDetailLocalId?: string;
  notes: string;
  /**
   * The date of the income or expense. An empty date stands for now. A text without a time zone is
   * local time.
   */
  recordDate: DateValue;
  paymentDate: DateValue;
  administrator: string | undefined;
  /**
   * The server id of the vendor to whom an expense was paid. It is 0 while the vendor has only a
   * local id.
   */
  financeVendorId?: number;
  financeVendorLocalId?: string;
  /**
   * The server id of the customer from whom an income came. It is 0 while the customer has only a
   * local id.
   */
  financeCustomerId?: number;
  financeCustomerLocalId?: string;
}

const toTimestamp = (date: DateValue) => getUnixTimestamp(stringIsEmpty(date) ? Date.now() : date);

export const FinanceMapDTOTOModel = (record: NewFinanceRecord) => ({
  amount: record.amount,
  financeTypeId: record.financeTypeId,
  financeType: record.financeType,
  financeDetailId: record.financeDetailId,
  financeDetailLocalId: record.financeDetailLocalId ?? '',
  financeDetail: record.financeDetails,
  administrator: record.administrator ?? '',
  notes: record.notes,
  recordDate: toTimestamp(record.recordDate),
  paymentDate: toTimestamp(record.paymentDate),
  financeVendorId: record.financeVendorId ?? 0,
  financeVendorLocalId: record.financeVendorLocalId ?? '',
  financeCustomerId: record.financeCustomerId ?? 0,
  financeCustomerLocalId: record.financeCustomerLocalId ?? '',
});

export const toFinanceRow = (record: FinanceRecord) => ({
  ...FinanceMapDTOTOModel(record),
  // For records that were created on this device, `frontendBatchId` is the local id. If the
  // response to the push was lost, the pull finds the existing row by this id and does not insert a
  // second one.
  id: record.frontendBatchId || undefined,
  ...toCommonColumns({ ...record, id: record.financeId }),
  isDeleted: record.isDeleted,
  isUnanswered: false,
});

export const getFinanceTypeName = (id: number) =>
  FINANCE_TYPES.find(({ sv_id }) => sv_id === id)?.name;

export const toFinanceCategoryRow = (financeTypeId: number) => (choice: FinanceOptionRecord) => ({
  ...toCommonColumns(choice),
  description: choice.value,
  financeTypeId,
  financeType: getFinanceTypeName(financeTypeId),
});
