import { FINANCE_TYPE } from '@/constants/serverIds';
import type { DateValue } from '@/utils/dates';
import { getDateAddedCurrentTime } from '@/utils/dates';
import { financeTypeNameById, type NewFinance } from './mapping';

const { INCOME, EXPENSE } = FINANCE_TYPE;

/** What activities put into the books, by the back end's categories. */
const categories = {
  pastureMaintenance: [2, 'Pasture Maintenance', EXPENSE],
  breeding: [5, 'Breeding Cost', EXPENSE],
  treatment: [6, 'Medical Cost', EXPENSE],
  feeding: [7, 'Cattle Feed', EXPENSE],
  sale: [8, 'Cattle Sales', INCOME],
} as const;

export type KindWithPayment = keyof typeof categories;

/** Whom money went to or came from, as a list names the choice: a text is an id of this phone. */
export type AgentChoice = string | number | null | undefined;

/** The same as activities keep it. */
export const toAgentIds = (agent: AgentChoice) => ({
  financeAgentId: typeof agent === 'number' ? agent : 0,
  financeAgentLocalId: typeof agent === 'string' ? agent : '',
});

interface Paid {
  /** All together. */
  amount: string | number | null | undefined;
  date: DateValue;
  agent?: AgentChoice;
  administrator: string | undefined;
}

/** The income or expense that follows from an activity; nothing when no money was named. */
export function financeRecordOfActivity(
  kind: KindWithPayment,
  { amount, date, agent, administrator }: Paid,
) {
  const [financeDetailId, financeDetails, financeTypeId] = categories[kind];
  const sum = Number(amount);
  if (!sum || !date) return undefined;
  const day = getDateAddedCurrentTime(date);
  const { financeAgentId, financeAgentLocalId } = toAgentIds(agent);
  return {
    amount: sum,
    financeTypeId,
    financeType: financeTypeNameById(financeTypeId) ?? '',
    financeDetailId,
    financeDetails,
    notes: '',
    recordDate: day,
    paymentDate: day,
    administrator,
    ...(financeTypeId === INCOME
      ? { financeCustomerId: financeAgentId, financeCustomerLocalId: financeAgentLocalId }
      : { financeVendorId: financeAgentId, financeVendorLocalId: financeAgentLocalId }),
  } satisfies NewFinance;
}
