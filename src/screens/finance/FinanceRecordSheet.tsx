import { selectedName } from '@/components/fields/listItem';
import { Facts } from '@/components/records/Facts';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { FINANCE_TYPE } from '@/constants/financeTypeIds';
import { useTranslate } from '@/localization/i18n';
import { useListWithDeleted, usePreference } from '@/store/hooks';
import type { Finance } from '@/store/rows';
import { timestampToDateTime } from '@/utils/dates';
import { formatMoney } from '@/utils/numbers';
import { financeTypeName } from './FinanceRecordRow';

interface Props extends SheetProps {
  record: Finance;
}

/** Bottom sheet with all details of an income or expense. */
export function FinanceRecordSheet({ record, ...sheet }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const customers = useListWithDeleted('FinanceCustomer');
  const vendors = useListWithDeleted('FinanceVendor');
  const partner =
    record.financeTypeId === FINANCE_TYPE.INCOME
      ? selectedName(customers, record.financeCustomerId || record.financeCustomerLocalId)
      : selectedName(vendors, record.financeVendorId || record.financeVendorLocalId);
  return (
    <BottomSheet {...sheet} title={record.financeDetail ?? ''}>
      <Facts
        dividers
        facts={[
          { label: t('FINANCE_TYPE'), value: financeTypeName(t, record) },
          { label: t('PAYMENT_DATE'), value: timestampToDateTime(record.paymentDate) },
          { label: t('AMOUNT'), value: formatMoney(record.amount, unit) },
          { label: t('RECORD_DATE'), value: timestampToDateTime(record.recordDate) },
          { label: t('REPORT_FINANCE_CUSTOMER_VENDOR'), value: partner },
          { label: t('ADMINISTRATOR'), value: record.administrator },
          { label: t('NOTES'), value: record.notes?.trim(), long: true },
        ]}
      />
    </BottomSheet>
  );
}
