import { type FieldsForm, useLateDefaultValue } from '@/components/fields/Fields';
import { useExtendableList } from '@/components/fields/useExtendableList';
import { useListWithDeleted } from '@/store/hooks';
import type { FinanceFormValues } from './financeFormValues';

/** In both lists: the one for whom nobody has a name. */
const SOMEBODY = 1;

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

/** Whom money is paid to or comes from; the name of a deleted one stays taken. */
export function useVendorsAndCustomers(form: FieldsForm<FinanceFormValues>) {
  const vendors = useExtendableList('FinanceVendor', vendor, useListWithDeleted('FinanceVendor'));
  const customers = useExtendableList(
    'FinanceCustomer',
    customer,
    useListWithDeleted('FinanceCustomer'),
  );
  const somebody = (list: typeof vendors) =>
    list.options.some(({ sv_id }) => sv_id === SOMEBODY) ? SOMEBODY : undefined;
  useLateDefaultValue(form, 'FINANCE_VENDOR', somebody(vendors));
  useLateDefaultValue(form, 'FINANCE_CUSTOMER', somebody(customers));
  return { vendors, customers };
}
