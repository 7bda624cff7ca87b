import type { FieldDefinition, FormFieldsState } from '@/components/fields/FormFields';
import { matchesPattern } from '@/components/fields/validators';
import { getFinanceAgentColumns } from '@/core/finance/financeRecordOfActivity';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useCurrencyId, usePreference } from '@/store/ranchDataHooks';
import { only7NumberAnd3Decimal } from '@/utils/inputPatterns';
import { getAmountPerAnimalText } from './amountPerAnimalText';
import {
  useCreateFinanceRecord,
  useVendorOrCustomerField,
  type VendorOrCustomerValues,
} from './vendorAndFinanceRecordHooks';

/** Form values of an activity that may have a cost. */
export interface CostValues extends VendorOrCustomerValues {
  /** The total cost for all selected animals or pastures. */
  COST: string;
  PAYMENT_DATE: Date;
}

/** Returns the initial values of a form with the fields from `useCostFields`. */
export const createEmptyCostValues = (): CostValues => ({
  COST: '',
  PAYMENT_DATE: new Date(),
  FINANCE_AGENT_ID: '',
});

interface CostFieldOptions {
  kind: 'breeding' | 'pastureMaintenance' | 'treatment';
  label: TranslationKey;
  placeholder: TranslationKey;
  /** Translation keys of the cost field's tooltip. */
  info: readonly [text: TranslationKey, button: TranslationKey];
  paymentDateLabel: TranslationKey;
  /** The number of animals or pastures among which the cost is divided. */
  count: number;
  by?: 'FOR_EACH_PASTURE';
}

/**
 * Returns the form fields for the cost of an activity, and functions that convert their values into
 * properties of the activity and into a finance record.
 */
export function useCostFields<Values extends CostValues>(
  form: FormFieldsState<Values>,
  { kind, label, placeholder, info, paymentDateLabel, count, by }: CostFieldOptions,
) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const priceUnitId = useCurrencyId();
  const agent = useVendorOrCustomerField(form, 'FinanceVendor');
  const createFinanceRecord = useCreateFinanceRecord(kind);
  const cost: FieldDefinition<CostValues> = {
    name: 'COST',
    label,
    placeholder,
    control: 'amount',
    unit,
    maxLength: 13,
    info: { text: t(info[0]), button: t(info[1]) },
    hint: (cost: string) => getAmountPerAnimalText(t, { entered: cost, count, unit, by }),
    checks: [matchesPattern(only7NumberAnd3Decimal, 'ALLOW_SEVEN_DIGITS_AND_THREE_DECIMAL_PALCES')],
  };
  const payment: FieldDefinition<CostValues> = {
    name: 'PAYMENT_DATE',
    label: paymentDateLabel,
    control: 'date',
  };
  return {
    fields: {
      agent,
      ...({ cost, payment } as unknown as Record<'cost' | 'payment', FieldDefinition<Values>>),
    },
    /** Returns the properties of the activity that contain its cost for one animal or pasture. */
    toActivityProperties: ({ COST, PAYMENT_DATE, FINANCE_AGENT_ID }: CostValues) => ({
      cost: Number(COST) / count,
      paymentDate: PAYMENT_DATE,
      priceUnitId,
      ...getFinanceAgentColumns(FINANCE_AGENT_ID),
    }),
    /**
     * Returns the finance record for the cost, which is saved in the activity's property `money`.
     */
    toFinanceRecord: ({ COST, PAYMENT_DATE, FINANCE_AGENT_ID }: CostValues) =>
      createFinanceRecord({ amount: COST, date: PAYMENT_DATE, agent: FINANCE_AGENT_ID }),
  };
}
