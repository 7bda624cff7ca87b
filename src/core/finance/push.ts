import { eq } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { finance } from '@/database/tables/money';
import { api } from '@/services/api';
import { accepted, isRefused } from '@/services/http/envelope';
import type { FinanceBody } from '@/services/ranchRecords';
import type { Finance } from '@/store/rows';
import { store } from '@/store/store';
import { pullPreferences } from '../preferences/pull';
import { getPreference } from '../preferences/table';
import { identity } from '../shared/described';
import { inSequence, pushPending } from '../shared/pushPending';
import { WAITING } from '../shared/serverIds';
import { agentOf } from './agents';
import { financeDetailOf } from './mapping';
import { FinanceDetailManager, FinanceManager } from './table';

const details = pushPending({
  name: 'finance categories',
  called: ({ financeType, description }) => ({ what: financeType, which: [description] }),
  waiting: () => FinanceDetailManager.waiting(),
  async send({ id, description, financeTypeId }) {
    const { result: made } = accepted(
      await api.ADD_FINANCE_DETAILS({
        financeDetail: description,
        financeId: financeTypeId,
        frontendBatchId: id,
      }),
    );
    const detail = financeDetailOf(made.financeTypeId)({ ...made, value: made.name });
    return async (writer) => {
      await FinanceDetailManager.accept(writer, [{ ...detail, id }]);
      await FinanceManager.patch(writer, eq(finance.financeDetailLocalId, id), {
        financeDetailId: made.id,
      });
    };
  },
});

/** A phone that sends before its first pull has yet to learn it. */
const currency = () =>
  getPreference('CurrencyUnit').catch(async () => {
    await pullPreferences();
    return getPreference('CurrencyUnit');
  });

async function bodyOf(row: Finance, agent: Awaited<ReturnType<typeof agentOf>>) {
  return {
    financeTypeId: row.financeTypeId,
    financeDetailId: row.financeDetailId,
    recordDate: new Date(row.recordDate).toISOString(),
    paymentDate: new Date(row.paymentDate).toISOString(),
    notes: row.notes,
    isDeleted: row.isDeleted,
    amount: row.amount,
    priceUnitId: await currency(),
    administratedById: store.getState().user.userInfo?.id as number,
    frontendBatchId: row.id,
    ...agent,
  } satisfies FinanceBody;
}

async function send({ id }: Finance) {
  const row = await FinanceManager.byLocalId(id);
  // Meanwhile a pull has brought it.
  if (!row || row.sv_id !== WAITING) return async () => {};
  const { isDeleted } = row;
  const drop = (writer: Writer) => writer.delete(finance).where(eq(finance.id, id));
  const agent = await agentOf(row);
  const detailWaits = row.financeDetailLocalId && row.financeDetailId === WAITING;
  // What names something unknown was never sent.
  if (detailWaits || Object.values(agent).includes(WAITING)) return isDeleted ? drop : undefined;

  try {
    const { result: made } = accepted(await api.ADD_FINANCE(await bodyOf(row, agent)));
    // A repeat may be answered like the first, which was not deleted.
    if (isDeleted && !made.isDeleted) accepted(await api.DELETE_FINANCE({ ids: [made.id] }));
    return async (writer: Writer) => {
      const now = await FinanceManager.byLocalId(id, writer);
      // It was deleted on its way: the next push tells the back end.
      if (now?.isDeleted && !isDeleted) return false;
      return FinanceManager.accept(writer, [
        { ...identity(made), ...agent, id, isDeleted: isDeleted || made.isDeleted },
      ]);
    };
  } catch (error) {
    // Nobody has it, and nobody wants it.
    if (isDeleted && isRefused(error)) return drop;
    throw error;
  }
}

const records = pushPending({
  name: 'finance records',
  called: ({ financeType, financeDetail, amount }) => ({
    what: financeType,
    which: [financeDetail, String(amount)],
  }),
  waiting: () => FinanceManager.waiting(),
  send,
});

/** Money is sent after the list values: records name their vendors and customers. */
export const financePush = {
  push: inSequence(details, records),
  unsent: async () =>
    (await Promise.all([FinanceDetailManager.waiting(), FinanceManager.waiting()])).flat(),
};
