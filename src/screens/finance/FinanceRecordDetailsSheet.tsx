import { findSelectedName } from '@/components/fields/listItemIdsAndNames';
import { FactTable } from '@/components/records/FactTable';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { FINANCE_TYPE } from '@/constants/finance';
import { useTranslate } from '@/localization/i18n';
import { useChoiceListWithDeleted, usePreference } from '@/store/ranchDataHooks';
import type { Finance } from '@/store/recordTypes';
import { timestampToDateTime } from '@/utils/formatDates';
import { formatMoney } from '@/utils/numbers';
import { translateFinanceType } from './FinanceRecordRow';

interface Props extends SheetProps {
  record: Finance;
}

/** Bottom sheet with all details of an income or expense. */
export function FinanceRecordDetailsSheet({ record, ...sheet }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const customers = useChoiceListWithDeleted('FinanceCustomer');
  const vendors = useChoiceListWithDeleted('FinanceVendor');
  const isIncome = record.financeTypeId === FINANCE_TYPE.INCOME;
  const partner = isIncome
    ? findSelectedName(customers, record.financeCustomerId || record.financeCustomerLocalId)
    : findSelectedName(vendors, record.financeVendorId || record.financeVendorLocalId);
  return (
    <BottomSheet {...sheet} title={record.financeDetail ?? ''}>
      <FactTable
        dividers
        facts={[
          { label: t('FINANCE_TYPE'), value: translateFinanceType(t, record) },
          { label: t('PAYMENT_DATE'), value: timestampToDateTime(record.paymentDate) },
          { label: t('AMOUNT'), value: formatMoney(record.amount, unit) },
          { label: t('RECORD_DATE'), value: timestampToDateTime(record.recordDate) },
          { label: t(isIncome ? 'FINANCE_CUSTOMER' : 'FINANCE_VENDOR'), value: partner },
          { label: t('ADMINISTRATOR'), value: record.administrator },
          { label: t('NOTES'), value: record.notes?.trim(), long: true },
        ]}
      />
    </BottomSheet>
  );
}
