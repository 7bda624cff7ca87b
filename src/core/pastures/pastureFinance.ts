import { pastureOwnershipById } from '@/constants/pastureOwnership';
import { formatDate, getDateAddedCurrentTime } from '@/utils/dates';
import { financeTypeNameById, type NewFinance } from '../finance/mapping';

/** On what terms a ranch has its land. */
interface Terms {
  pastureOwnershipId?: number | null;
  cost?: number | string | null;
  paymentDate?: string | null;
}

const same = (one: Terms, other: Terms) =>
  one.pastureOwnershipId === other.pastureOwnershipId &&
  Number(one.cost) === Number(other.cost) &&
  formatDate(one.paymentDate) === formatDate(other.paymentDate);

/**
 * What a pasture's rent or price puts into the books: once for each new agreement, not at every
 * change of its name. Nothing while a cost or a day is missing, and nothing for land one owns.
 */
export function financeRecordOfPasture(
  terms: Terms,
  before: Terms | undefined,
  administrator: string | undefined,
): NewFinance | undefined {
  const booked = pastureOwnershipById(terms.pastureOwnershipId)?.financeCategory;
  const amount = Number(terms.cost);
  if (!booked || !amount || !terms.paymentDate || (before && same(terms, before))) return undefined;
  const day = getDateAddedCurrentTime(terms.paymentDate);
  return {
    ...booked,
    financeType: financeTypeNameById(booked.financeTypeId) ?? '',
    amount,
    recordDate: day,
    paymentDate: day,
    administrator,
    notes: '',
  };
}
