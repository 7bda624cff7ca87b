import { findPastureOwnershipById } from '@/constants/pastureOwnershipChoices';
import { getDateAddedCurrentTime } from '@/utils/dateArithmetic';
import { formatDate } from '@/utils/formatDates';
import { getFinanceTypeName, type NewFinanceRecord } from '../finance/mapping';

interface OwnershipTerms {
  pastureOwnershipId?: number | null;
  cost?: number | string | null;
  paymentDate?: string | null;
}

const areSameTerms = (one: OwnershipTerms, other: OwnershipTerms) =>
  one.pastureOwnershipId === other.pastureOwnershipId &&
  Number(one.cost) === Number(other.cost) &&
  formatDate(one.paymentDate) === formatDate(other.paymentDate);

/**
 * Returns the finance record for a pasture's rent or price. Returns `undefined` if ownership, cost
 * and payment date have not changed, if one of them is missing, or if this kind of ownership costs
 * nothing.
 */
export function createFinanceRecordOfPasture(
  terms: OwnershipTerms,
  before: OwnershipTerms | undefined,
  administrator: string | undefined,
): NewFinanceRecord | undefined {
  const category = findPastureOwnershipById(terms.pastureOwnershipId)?.financeCategory;
  const amount = Number(terms.cost);
  if (!category || !amount || !terms.paymentDate || (before && areSameTerms(terms, before)))
    return undefined;
  const paymentTime = getDateAddedCurrentTime(terms.paymentDate);
  return {
    ...category,
    financeType: getFinanceTypeName(category.financeTypeId) ?? '',
    amount,
    recordDate: paymentTime,
    paymentDate: paymentTime,
    administrator,
    notes: '',
  };
}
