import { FINANCE_TYPE } from '@/constants/finance';
import { getDateAddedCurrentTime } from '@/utils/dateArithmetic';
import type { DateValue } from '@/utils/parseDates';
import { getFinanceTypeName, type NewFinanceRecord } from './mapping';

const { INCOME, EXPENSE } = FINANCE_TYPE;

/**
 * The server's finance categories for activities that cost or earn money, each with its id, name
 * and type.
 */
const categories = {
  pastureMaintenance: [2, 'Pasture Maintenance', EXPENSE],
  breeding: [5, 'Breeding Cost', EXPENSE],
  treatment: [6, 'Medical Cost', EXPENSE],
  feeding: [7, 'Cattle Feed', EXPENSE],
  sale: [8, 'Cattle Sales', INCOME],
} as const;

export type ActivityKindWithPayment = keyof typeof categories;

/**
 * The vendor or customer that the user has chosen: the server id as a number, or the local id as
 * text.
 */
export type FinanceAgentChoice = string | number | null | undefined;

/** Converts the chosen vendor or customer to the columns of an activity. */
export const getFinanceAgentColumns = (agent: FinanceAgentChoice) => ({
  financeAgentId: typeof agent === 'number' ? agent : 0,
  financeAgentLocalId: typeof agent === 'string' ? agent : '',
});

interface Payment {
  /** The total cost or income of an activity for all of its animals or pastures. */
  amount: string | number | null | undefined;
  date: DateValue;
  agent?: FinanceAgentChoice;
  administrator: string | undefined;
}

/**
 * Returns the finance record for an activity, or `undefined` if the activity cost nothing or no date
 * was entered. A sale has a finance record even if its price is 0.
 */
export function createFinanceRecordOfActivity(
  kind: ActivityKindWithPayment,
  { amount, date, agent, administrator }: Payment,
) {
  const [financeDetailId, financeDetails, financeTypeId] = categories[kind];
  const sum = Number(amount);
  if ((!sum && financeTypeId === EXPENSE) || !date) return undefined;
  const paymentTime = getDateAddedCurrentTime(date);
  const { financeAgentId, financeAgentLocalId } = getFinanceAgentColumns(agent);
  return {
    amount: sum,
    financeTypeId,
    financeType: getFinanceTypeName(financeTypeId) ?? '',
    financeDetailId,
    financeDetails,
    notes: '',
    recordDate: paymentTime,
    paymentDate: paymentTime,
    administrator,
    ...(financeTypeId === INCOME
      ? { financeCustomerId: financeAgentId, financeCustomerLocalId: financeAgentLocalId }
      : { financeVendorId: financeAgentId, financeVendorLocalId: financeAgentLocalId }),
  } satisfies NewFinanceRecord;
}
