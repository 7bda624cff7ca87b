import { FINANCE_TYPES } from '@/constants/selectOptions';
import type { FinanceOptionRecord, FinanceRecord } from '@/services/ranchApiTypes';
import { type DateValue, getUnixTimestamp } from '@/utils/dates';
import { stringIsEmpty } from '@/utils/texts';
import { toCommonColumns } from '../shared/recordColumns';

/** An income or expense as it is entered, or as it follows from an activity. */
export interface NewFinance {
  amount: number;
  financeTypeId: number;
  financeType: string;
  /** The category's name. */
  financeDetails: string;
  /** 0 while the back end does not know the category; then the local id tells which it is. */
  financeDetailId: number;
  financeDetailLocalId?: string;
  notes: string;
  /** Local time where there is no zone; now when empty. */
  recordDate: DateValue;
  paymentDate: DateValue;
  administrator: string | undefined;
  /** Whom an expense was paid to, in the same way as the category. */
  financeVendorId?: number;
  financeVendorLocalId?: string;
  /** Whom an income came from. */
  financeCustomerId?: number;
  financeCustomerLocalId?: string;
}

const time = (date: DateValue) => getUnixTimestamp(stringIsEmpty(date) ? Date.now() : date);

export const FinanceMapDTOTOModel = (record: NewFinance) => ({
  amount: record.amount,
  financeTypeId: record.financeTypeId,
  financeType: record.financeType,
  financeDetailId: record.financeDetailId,
  financeDetailLocalId: record.financeDetailLocalId ?? '',
  financeDetail: record.financeDetails,
  administrator: record.administrator ?? '',
  notes: record.notes,
  recordDate: time(record.recordDate),
  paymentDate: time(record.paymentDate),
  financeVendorId: record.financeVendorId ?? 0,
  financeVendorLocalId: record.financeVendorLocalId ?? '',
  financeCustomerId: record.financeCustomerId ?? 0,
  financeCustomerLocalId: record.financeCustomerLocalId ?? '',
});

export const toFinanceRow = (record: FinanceRecord) => ({
  ...FinanceMapDTOTOModel(record),
  // What waits here because its answer was lost, and what has come, are one row.
  id: record.frontendBatchId || undefined,
  ...toCommonColumns({ ...record, id: record.financeId }),
  isDeleted: record.isDeleted,
  isUnanswered: false,
});

export const financeTypeNameById = (id: number) =>
  FINANCE_TYPES.find(({ sv_id }) => sv_id === id)?.name;

export const toFinanceDetailRow = (financeTypeId: number) => (choice: FinanceOptionRecord) => ({
  ...toCommonColumns(choice),
  description: choice.value,
  financeTypeId,
  financeType: financeTypeNameById(financeTypeId),
});
