/*
 * Gives an activity form the select field for the other party of a payment, and a function that
 * turns the payment into a finance record. Both kinds of agent store the choice under the same
 * form key, FINANCE_AGENT_ID, so the reading code is the same for either. The hooks share no
 * state: the form holds the choice, and the caller passes it back as `agent`.
 */
import { type Field, type FieldsForm, useLateDefaultValue } from '@/components/fields/Fields';
import { useExtendableList } from '@/components/fields/useExtendableList';
import { type AgentKey, financeRecordOf, type KindWithMoney } from '@/core/finance/fromActivity';
import { useUser } from '@/store/hooks';
import type { DateValue } from '@/utils/dates';
import { onlyLetterAlphabetsSpaces } from '@/utils/validationPatterns';

export interface AgentValues {
  FINANCE_AGENT_ID: AgentKey;
}

/** In both lists: the one for whom nobody has a name. */
const SOMEBODY = 1;

const FinanceVendor = {
  label: 'FINANCE_AGENT_ID',
  placeholder: 'SELECT_FINANCE_AGENT_ID',
  texts: {
    add: 'ADD_FINANCE_AGENT_ID',
    name: 'FINANCE_AGENT_ID',
    placeholder: 'FINANCE_AGENT_ID_PLACEHOLDER',
    taken: 'FINANCE_AGENT_ALREADY_EXISTS',
  },
} as const;

const FinanceCustomer = {
  label: 'FINANCE_AGENT_CUSTOMER',
  placeholder: 'SELECT_FINANCE_AGENT_CUSTOMER',
  texts: {
    add: 'ADD_FINANCE_AGENT_CUSTOMER',
    name: 'FINANCE_AGENT_CUSTOMER',
    placeholder: 'FINANCE_AGENT_CUSTOMER_PLACEHOLDER',
    taken: 'FINANCE_CUSTOMER_ALREADY_EXISTS',
    none: {
      message: 'NO_FINANCE_AGENT_CUSTOMER_YET',
      description: 'NO_FINANCE_AGENT_CUSTOMER_SUBTITILE',
    },
  },
} as const;

const agents = { FinanceVendor, FinanceCustomer };

/** The field for whom an activity's money goes to, or comes from. */
export function useAgentField<Values extends AgentValues>(
  form: FieldsForm<Values>,
  kind: keyof typeof agents,
): Field<Values> {
  const { label, placeholder, texts } = agents[kind];
  const list = useExtendableList(kind, {
    ...texts,
    minLength: 3,
    maxLength: 50,
    pattern: onlyLetterAlphabetsSpaces,
  });
  // SOMEBODY is the default only while the list has an option with that id. Without this check, an
  // empty list would still get 1 as its default, an id that matches no option.
  const knowsSomebody = list.options.some(({ sv_id }) => sv_id === SOMEBODY);
  useLateDefaultValue(
    form as unknown as FieldsForm<AgentValues>,
    'FINANCE_AGENT_ID',
    knowsSomebody ? SOMEBODY : undefined,
  );
  const field: Field<AgentValues> = {
    name: 'FINANCE_AGENT_ID',
    label,
    placeholder,
    control: 'select',
    ...list,
  };
  return field as unknown as Field<Values>;
}

interface Paid {
  /** All together, as it was typed. */
  amount: string;
  date: DateValue;
  agent: AgentKey;
}

/** The money of an activity, where there was any. */
export function useCreateFinanceRecord(kind: KindWithMoney) {
  const { fullName } = useUser();
  // `administrator` comes after the spread, so it is the name from the user hook even if `paid`
  // carries a property of that name at runtime.
  return (paid: Paid) => financeRecordOf(kind, { ...paid, administrator: fullName });
}
