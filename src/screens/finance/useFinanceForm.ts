import { useWatch } from 'react-hook-form';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { isItemWithId, toPillOptions } from '@/components/fields/listItemIdsAndNames';
import {
  matchesPattern,
  required,
  requiredWithMessage,
  type Validator,
} from '@/components/fields/validators';
import { FINANCE_TYPE, FINANCE_TYPES_TRANSLATION } from '@/constants/finance';
import { getFinanceAgentColumns } from '@/core/finance/financeRecordOfActivity';
import { getFinanceTypeName, type NewFinanceRecord } from '@/core/finance/mapping';
import { useTranslate } from '@/localization/i18n';
import { usePreference, useUser } from '@/store/ranchDataHooks';
import { getDateAddedCurrentTime } from '@/utils/dateArithmetic';
import { only7NumberAnd3Decimal } from '@/utils/inputPatterns';
import { createInitialFinanceFormValues, type FinanceFormValues } from './newFinanceFormValues';
import { useFinanceCategoryField } from './useFinanceCategoryField';
import { useVendorAndCustomerOptions } from './useVendorAndCustomerOptions';

const { INCOME, EXPENSE } = FINANCE_TYPE;

const isPositive: Validator = (value) =>
  Number(value) > 0 ? undefined : 'COST_SHOULD_BE_GREATER_THAN_ZERO';

/**
 * Returns the form for adding an income or expense. `toFinanceRecord` converts its values into a
 * record for the database.
 */
export function useFinanceForm() {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const { fullName } = useUser();
  const form = useFormFields({ defaultValues: createInitialFinanceFormValues() });
  const type = useWatch({ control: form.control, name: 'FINANCE_TYPE' });
  const { fieldTexts, ...categories } = useFinanceCategoryField(type);
  const { vendors, customers } = useVendorAndCustomerOptions(form);

  const fields: FieldDefinition<FinanceFormValues>[] = [
    {
      name: 'FINANCE_TYPE',
      label: 'FINANCE_TYPE',
      control: 'pills',
      options: toPillOptions(FINANCE_TYPES_TRANSLATION(t)),
      checks: [requiredWithMessage('REQUIRED')],
      alsoSets: () => ({ INCOME_EXPENSE_DETAIL: '' }),
    },
    {
      name: 'INCOME_EXPENSE_DETAIL',
      ...fieldTexts,
      control: 'select',
      ...categories,
      checks: [required],
      shown: ({ FINANCE_TYPE }) => Boolean(FINANCE_TYPE),
    },
    { name: 'RECORD_DATE', label: 'RECORD_DATE', control: 'date', checks: [required] },
    { name: 'DATE_OF_PAYMENT', label: 'DATE_OF_PAYMENT', control: 'date', checks: [required] },
    {
      name: 'COST_PRICE',
      label: 'COST',
      placeholder: 'COST_PLACEHOLDER',
      control: 'amount',
      unit,
      maxLength: 13,
      checks: [
        required,
        matchesPattern(only7NumberAnd3Decimal, 'ALLOW_SEVEN_DIGITS_AND_THREE_DECIMAL_PALCES'),
        isPositive,
      ],
    },
    {
      name: 'FINANCE_VENDOR',
      label: 'FINANCE_VENDOR',
      placeholder: 'SELECT_FINANCE_VENDOR',
      control: 'select',
      ...vendors,
      shown: ({ FINANCE_TYPE }) => FINANCE_TYPE === EXPENSE,
    },
    {
      name: 'FINANCE_CUSTOMER',
      label: 'FINANCE_CUSTOMER',
      placeholder: 'SELECT_FINANCE_CUSTOMER',
      control: 'select',
      ...customers,
      shown: ({ FINANCE_TYPE }) => FINANCE_TYPE === INCOME,
    },
    { name: 'NOTES', label: 'NOTES', placeholder: 'NOTES_PLACEHOLDER', control: 'notes' },
  ];

  const toFinanceRecord = (values: FinanceFormValues): NewFinanceRecord => {
    const type = Number(values.FINANCE_TYPE);
    const category = categories.options.find((option) =>
      isItemWithId(option, values.INCOME_EXPENSE_DETAIL),
    );
    if (!category) throw new Error(t('NOT_SAVED'));
    const partner = getFinanceAgentColumns(
      type === INCOME ? values.FINANCE_CUSTOMER : values.FINANCE_VENDOR,
    );
    return {
      amount: Number(values.COST_PRICE),
      financeTypeId: type,
      financeType: getFinanceTypeName(type) ?? '',
      financeDetails: category.name ?? '',
      financeDetailId: category.sv_id,
      financeDetailLocalId: category.id,
      notes: values.NOTES,
      recordDate: getDateAddedCurrentTime(values.RECORD_DATE),
      paymentDate: getDateAddedCurrentTime(values.DATE_OF_PAYMENT),
      administrator: fullName,
      ...(type === INCOME
        ? {
            financeCustomerId: partner.financeAgentId,
            financeCustomerLocalId: partner.financeAgentLocalId,
          }
        : {
            financeVendorId: partner.financeAgentId,
            financeVendorLocalId: partner.financeAgentLocalId,
          }),
    };
  };

  return { form, fields, toFinanceRecord };
}
