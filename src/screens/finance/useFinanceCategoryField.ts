import { createSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { FINANCE_TYPE } from '@/constants/finance';
import { addFinanceDetail, getFinanceDetails } from '@/core/finance/financeCategories';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';

const { INCOME, EXPENSE } = FINANCE_TYPE;

const texts = {
  [INCOME]: {
    label: 'INCOME_TYPE',
    placeholder: 'SELECT_INCOME_TYPE',
    add: 'ADD_NEW_INCOME_CATEGORY',
    input: 'PLACEHOLDER_INCOME_CATEGORY',
  },
  [EXPENSE]: {
    label: 'EXPENSE_TYPE',
    placeholder: 'SELECT_EXPENSE_TYPE',
    add: 'ADD_NEW_EXPENSE_CATEGORY',
    input: 'PLACEHOLDER_EXPENSE_CATEGORY',
  },
} as const;

/**
 * Returns the properties of the form field for the category of an income or expense: its label, its
 * options, and a function for adding an option.
 */
export function useFinanceCategoryField(type: number | null) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { data, retry } = useLocalData(
    async () => (type ? getFinanceDetails(type) : []),
    type,
    useLocalDataVersion(),
  );
  const options = (data ?? []).map(({ id, sv_id, description }) => ({
    id,
    sv_id,
    name: description,
  }));
  const { label, placeholder, add, input } = texts[type === INCOME ? INCOME : EXPENSE];
  const save = async (name: string) => {
    const added = await dispatch(addFinanceDetail(name, Number(type)));
    retry();
    return added;
  };
  const emptyList = { message: 'NO_DETAIL_YET', description: 'NO_DETAIL_SUBTITLE' } as const;
  return {
    fieldTexts: { label, placeholder },
    ...createSelectPropsWithAddButton(
      options,
      { add, name: label, placeholder: input, none: emptyList, maxLength: 50 },
      save,
      t,
    ),
  };
}
