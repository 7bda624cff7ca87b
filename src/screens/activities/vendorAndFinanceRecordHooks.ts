/*
 * Builds the vendor or customer field of an activity form and the function that turns the entered
 * payment into a finance record. The kind selects the texts and is also the key under which the
 * list of options is requested. Both kinds write to FINANCE_AGENT_ID, so `useCostFields` can read
 * the choice from there and pass it on as `agent` without knowing the kind.
 */
import {
  type FieldDefinition,
  type FormFieldsState,
  useLateDefaultValue,
} from '@/components/fields/FormFields';
import { useSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import {
  type ActivityKindWithPayment,
  createFinanceRecordOfActivity,
  type FinanceAgentChoice,
} from '@/core/finance/financeRecordOfActivity';
import { useUser } from '@/store/ranchDataHooks';
import { onlyLetterAlphabetsSpaces } from '@/utils/inputPatterns';
import type { DateValue } from '@/utils/parseDates';
import { findGeneralOptionId } from '../finance/useVendorAndCustomerOptions';

export interface VendorOrCustomerValues {
  FINANCE_AGENT_ID: FinanceAgentChoice;
}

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

/**
 * Only customers have `none` texts. They reach the select hook through the spread of `texts`, like
 * the others.
 */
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

/** Returns the form field for the vendor or customer of an activity. */
export function useVendorOrCustomerField<Values extends VendorOrCustomerValues>(
  form: FormFieldsState<Values>,
  kind: keyof typeof agents,
): FieldDefinition<Values> {
  const { label, placeholder, texts } = agents[kind];
  const list = useSelectPropsWithAddButton(kind, {
    ...texts,
    minLength: 3,
    maxLength: 50,
    pattern: onlyLetterAlphabetsSpaces,
  });
  // The default is looked up in the current options on every render, so it follows the list as
  // options arrive.
  useLateDefaultValue(
    form as unknown as FormFieldsState<VendorOrCustomerValues>,
    'FINANCE_AGENT_ID',
    findGeneralOptionId(list.options),
  );
  // `list` is spread last, so a property of the same name in it would replace the one given here.
  const field: FieldDefinition<VendorOrCustomerValues> = {
    name: 'FINANCE_AGENT_ID',
    label,
    placeholder,
    control: 'select',
    ...list,
  };
  return field as unknown as FieldDefinition<Values>;
}

interface Payment {
  /** The total cost or price for all animals, as the user entered it. */
  amount: string;
  date: DateValue;
  agent: FinanceAgentChoice;
}

/**
 * Returns a function that creates the finance record of an activity. That function returns
 * `undefined` if the user entered no amount.
 */
export function useCreateFinanceRecord(kind: ActivityKindWithPayment) {
  const { fullName } = useUser();
  // The amount is passed on as the typed text and as the total for all animals. Dividing it first
  // would record only one share.
  return (payment: Payment) =>
    createFinanceRecordOfActivity(kind, { ...payment, administrator: fullName });
}
