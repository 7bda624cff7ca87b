import { useWatch } from 'react-hook-form';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { toPillOptions } from '@/components/fields/listItemIdsAndNames';
import type { SheetProps } from '@/components/sheets/BottomSheet';
import { FilterSheet } from '@/components/sheets/FilterSheet';
import { FINANCE_TYPES_TRANSLATION } from '@/constants/finance';
import { useTranslate } from '@/localization/i18n';
import { type FinanceFilters, financeFilters } from '@/store/defaultListFilters';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { useFinanceCategoryField } from './useFinanceCategoryField';

const dateFilters = ['PAYMENT_DATE_FROM', 'PAYMENT_DATE_TO', 'RECORD_FROM', 'RECORD_TO'] as const;

/**
 * Converts a date from the filter form into an ISO string, because the store can't hold date
 * objects.
 */
const toIsoString = (date: unknown) =>
  date instanceof Date ? date.toISOString() : (date as string | null);

/** Bottom sheet for filtering the list of income and expenses. */
export function FinanceFilterSheet({ open, onClose }: SheetProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const applied = useAppSelector(({ finance }) => finance.financeFilters);
  const form = useFormFields<FinanceFilters>({ defaultValues: applied });
  const type = useWatch({ control: form.control, name: 'FINANCE_TYPE' });
  const { fieldTexts, options } = useFinanceCategoryField(type);

  const fields: FieldDefinition<FinanceFilters>[] = [
    {
      name: 'FINANCE_TYPE',
      label: 'FINANCE_TYPE',
      control: 'pills',
      options: toPillOptions(FINANCE_TYPES_TRANSLATION(t)),
      alsoSets: () => ({ INCOME_EXPENSE_DETAIL: null }),
    },
    {
      name: 'INCOME_EXPENSE_DETAIL',
      ...fieldTexts,
      control: 'select',
      options,
      shown: ({ FINANCE_TYPE }) => Boolean(FINANCE_TYPE),
    },
    ...dateFilters.map(
      (name): FieldDefinition<FinanceFilters> => ({
        name,
        label: name,
        placeholder: 'PICK_DATE',
        control: 'date',
      }),
    ),
  ];

  const apply = (filters: FinanceFilters) => {
    const texts = Object.fromEntries(dateFilters.map((date) => [date, toIsoString(filters[date])]));
    dispatch({ type: 'FINANCE_ASSERT_FILTERS', payload: { ...filters, ...texts } });
  };
  return (
    <FilterSheet
      open={open}
      onClose={onClose}
      title={t('FILTERS')}
      form={form}
      fields={fields}
      onApply={(filters) => {
        apply(filters);
        onClose('button');
      }}
      onClear={() => {
        form.reset(financeFilters);
        dispatch({ type: 'FINANCE_RESET_FILTERS' });
      }}
    />
  );
}
