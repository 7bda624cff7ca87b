import type { Field, FieldsForm } from '@/components/fields/Fields';
import { matchesPattern } from '@/components/fields/validators';
import { agentIds } from '@/core/finance/fromActivity';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { useCurrencyId, usePreference } from '@/store/hooks';
import { only7NumberAnd3Decimal } from '@/utils/validationPatterns';
import { amountPerAnimalText } from './amountPerAnimalText';
import { type AgentValues, useAgentField, useCreateFinanceRecord } from './useActivityFinance';

/** What the form of an activity holds that may have cost something. */
export interface CostValues extends AgentValues {
  /** For all animals or places together. */
  COST: string;
  PAYMENT_DATE: Date;
}

/** The start of a form with a cost: `useFields({ start: { ...noCost(), NOTES: '' } })` */
export const emptyCost = (): CostValues => ({
  COST: '',
  PAYMENT_DATE: new Date(),
  FINANCE_AGENT_ID: '',
});

interface Look {
  kind: 'breeding' | 'pastureMaintenance' | 'treatment';
  label: TranslationKey;
  placeholder: TranslationKey;
  /** Explains the figure; its button's key ends in _BUTTON. */
  info: readonly [text: TranslationKey, button: TranslationKey];
  paidOn: TranslationKey;
  /** How many animals or places share it, and what it makes for each. */
  count: number;
  by?: 'FOR_EACH_PASTURE';
}

/** What an activity cost: its fields, what the record keeps of it, and the expense in the books. */
export function useCostFields<Values extends CostValues>(
  form: FieldsForm<Values>,
  { kind, label, placeholder, info, paidOn, count: among, by }: Look,
) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const priceUnitId = useCurrencyId();
  const agent = useAgentField(form, 'FinanceVendor');
  const book = useCreateFinanceRecord(kind);
  const cost: Field<CostValues> = {
    name: 'COST',
    label,
    placeholder,
    control: 'amount',
    unit,
    maxLength: 13,
    info: { text: t(info[0]), button: t(info[1]) },
    hint: (cost: string) => amountPerAnimalText(t, { total: cost, count: among, unit, by }),
    checks: [matchesPattern(only7NumberAnd3Decimal, 'ALLOW_SEVEN_DIGITS_AND_THREE_DECIMAL_PALCES')],
  };
  const payment: Field<CostValues> = { name: 'PAYMENT_DATE', label: paidOn, control: 'date' };
  return {
    fields: {
      agent,
      ...({ cost, payment } as unknown as Record<'cost' | 'payment', Field<Values>>),
    },
    /** As the record keeps it: the share of each animal or place. */
    toActivityProperties: ({ COST, PAYMENT_DATE, FINANCE_AGENT_ID }: CostValues) => ({
      cost: Number(COST) / among,
      paymentDate: PAYMENT_DATE,
      priceUnitId,
      ...agentIds(FINANCE_AGENT_ID),
    }),
    /** The activity's `money`. */
    book: ({ COST, PAYMENT_DATE, FINANCE_AGENT_ID }: CostValues) =>
      book({ amount: COST, date: PAYMENT_DATE, agent: FINANCE_AGENT_ID }),
  };
}
