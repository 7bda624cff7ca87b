import { useFields, usePreset } from '@/components/fields/Fields';
import { useEditableList } from '@/components/fields/useEditableList';
import { addNewFinance } from '@/core/finance/actions';
import { type AgentKey, agentIds, moneyOf } from '@/core/finance/fromActivity';
import { useCurrencyId, usePreference, useUser } from '@/store/hooks';
import { useAppDispatch } from '@/store/store';
import { only7NumberAnd3Decimal, onlyLetterAlphabetsSpaces } from '@/utils/patterns';
import { ActivityScreen } from '../ActivityScreen';
import { notes } from '../fields';
import { type Figures, useFigures, useFiguresStart } from '../useFigures';

interface Values extends Figures {
  FINANCE_AGENT_ID: AgentKey;
  NOTES: string;
}

/** The ranch's customer for whom nobody has a name. */
const SOMEBODY = 1;

export function Sale() {
  const dispatch = useAppDispatch();
  const { fullName } = useUser();
  const unit = usePreference('CurrencyUnit');
  const priceUnitId = useCurrencyId();
  const customers = useEditableList('FinanceCustomer', {
    add: 'ADD_FINANCE_AGENT_CUSTOMER',
    name: 'FINANCE_AGENT_CUSTOMER',
    placeholder: 'FINANCE_AGENT_CUSTOMER_PLACEHOLDER',
    taken: 'FINANCE_AGENT_ALREADY_EXISTS',
    none: {
      message: 'NO_FINANCE_AGENT_CUSTOMER_YET',
      description: 'NO_FINANCE_AGENT_CUSTOMER_SUBTITILE',
    },
    minLength: 3,
    maxLength: 50,
    pattern: onlyLetterAlphabetsSpaces,
  });
  const form = useFields<Values>({
    start: { ...useFiguresStart(), FINANCE_AGENT_ID: '', NOTES: '' },
    eager: true,
  });
  const knowsSomebody = customers.options.some(({ sv_id }) => sv_id === SOMEBODY);
  usePreset(form, 'FINANCE_AGENT_ID', knowsSomebody ? SOMEBODY : undefined);
  const figures = useFigures(form, {
    relation: 'total',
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
      changed: 'INDIVIDUAL_PRICE_UPDATE',
      missing: 'INDIVIDUAL_PRICE_MISSING',
    },
  });
  return (
    <ActivityScreen
      kind="sale"
      form={form}
      fields={[
        ...figures,
        {
          name: 'FINANCE_AGENT_ID',
          label: 'FINANCE_AGENT_CUSTOMER',
          placeholder: 'SELECT_FINANCE_AGENT_CUSTOMER',
          control: 'select',
          ...customers,
        },
        notes,
      ]}
      activity={({ DATE, ANIMALS, FINANCE_AGENT_ID, NOTES }) => ({
        animals: ANIMALS.map(({ value, ...animal }) => ({ ...animal, salePrice: value })),
        activityDate: DATE,
        priceUnitId,
        ...agentIds(FINANCE_AGENT_ID),
        notes: NOTES,
      })}
      afterwards={(_, { DATE, FIGURE, FINANCE_AGENT_ID }) => {
        const income = moneyOf('sale', {
          amount: FIGURE,
          date: DATE,
          agent: FINANCE_AGENT_ID,
          administrator: fullName,
        });
        return income ? [() => dispatch(addNewFinance(income))] : [];
      }}
    />
  );
}
