import { type FormFieldsState, useLateDefaultValue } from '@/components/fields/FormFields';
import type { ListItem } from '@/components/fields/listItemIdsAndNames';
import { useSelectPropsWithAddButton } from '@/components/fields/useSelectPropsWithAddButton';
import type { FinanceFormValues } from './newFinanceFormValues';

/** Server id of the options "General Vendor" and "General Customer". */
const GENERAL_ID = 1;

/**
 * Returns the id of "General Vendor" or "General Customer", which forms preselect. Returns
 * `undefined` if the option was deleted or not downloaded yet.
 */
export const findGeneralOptionId = (options: readonly ListItem[]) =>
  options.some(({ sv_id, isDelete }) => sv_id === GENERAL_ID && !isDelete) ? GENERAL_ID : undefined;

const vendor = {
  add: 'ADD_FINANCE_VENDOR',
  name: 'FINANCE_VENDOR',
  placeholder: 'PLACEHOLDER_FINANCE_VENDOR',
  taken: 'FINANCE_VENDOR_ALREADY_EXISTS',
  maxLength: 50,
} as const;

const customer = {
  add: 'ADD_FINANCE_CUSTOMER',
  name: 'FINANCE_CUSTOMER',
  placeholder: 'PLACEHOLDER_FINANCE_CUSTOMER',
  taken: 'FINANCE_CUSTOMER_ALREADY_EXISTS',
  maxLength: 50,
} as const;

/** Returns the options for the form fields "Vendor" and "Customer". Users can add options. */
export function useVendorAndCustomerOptions(form: FormFieldsState<FinanceFormValues>) {
  const vendors = useSelectPropsWithAddButton('FinanceVendor', vendor);
  const customers = useSelectPropsWithAddButton('FinanceCustomer', customer);
  useLateDefaultValue(form, 'FINANCE_VENDOR', findGeneralOptionId(vendors.options));
  useLateDefaultValue(form, 'FINANCE_CUSTOMER', findGeneralOptionId(customers.options));
  return { vendors, customers };
}
