import { useFormFields } from '@/components/fields/FormFields';
import { getFinanceAgentColumns } from '@/core/finance/financeRecordOfActivity';
import { useCurrencyId, usePreference } from '@/store/ranchDataHooks';
import { only7NumberAnd3Decimal } from '@/utils/inputPatterns';
import { AppDefinedActivityScreen } from '../AppDefinedActivityScreen';
import { notesField } from '../commonActivityFields';
import {
  useInitialWeightsOrPrices,
  useWeightOrPriceFields,
  type WeightOrPriceFormValues,
} from '../useWeightOrPriceFields';
import {
  useCreateFinanceRecord,
  useVendorOrCustomerField,
  type VendorOrCustomerValues,
} from '../vendorAndFinanceRecordHooks';

interface Values extends WeightOrPriceFormValues, VendorOrCustomerValues {
  NOTES: string;
}

export function Sale() {
  const unit = usePreference('CurrencyUnit');
  const priceUnitId = useCurrencyId();
  const createFinanceRecord = useCreateFinanceRecord('sale');
  const form = useFormFields<Values>({
    defaultValues: { ...useInitialWeightsOrPrices(), FINANCE_AGENT_ID: '', NOTES: '' },
    validateOnChange: true,
  });
  const customer = useVendorOrCustomerField(form, 'FinanceCustomer');
  const valueFields = useWeightOrPriceFields(form, {
    distribution: 'total',
    unit,
    date: 'SALE_DATE',
    labels: ['SALE_PRICE', 'SALE_PRICE'],
    placeholder: 'PLACEHOLDER_SALE_PRICE',
    info: ['SALE_PRICE_TOOLTIP', 'SALE_PRICE_TOOLTIP_BUTTON'],
    pattern: [only7NumberAnd3Decimal, 'ALLOW_SEVEN_DIGITS_AND_THREE_DECIMAL_PALCES'],
    maxLength: 13,
    title: 'INDIVIDUAL_PRICE',
    texts: {
      ask: 'WANT_TO_CHANGE_INDIVIDUAL_PRICE',
      shared: 'WANT_TO_CHANGE_PRICE',
      changed: 'INDIVIDUAL_PRICE_UPDATE',
      missing: 'INDIVIDUAL_PRICE_MISSING',
    },
  });
  return (
    <AppDefinedActivityScreen
      kind="sale"
      form={form}
      fields={[...valueFields, customer, notesField]}
      activity={({ DATE, FIGURE, ANIMALS, FINANCE_AGENT_ID, NOTES }) => ({
        animals: ANIMALS.map(({ value, ...animal }) => ({ ...animal, salePrice: value })),
        activityDate: DATE,
        priceUnitId,
        ...getFinanceAgentColumns(FINANCE_AGENT_ID),
        notes: NOTES,
        money: createFinanceRecord({ amount: FIGURE, date: DATE, agent: FINANCE_AGENT_ID }),
      })}
    />
  );
}
