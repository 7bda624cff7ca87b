import { eq } from 'drizzle-orm';
import { and } from '@/database/conditions';
import { database, type Writer } from '@/database/database';
import { finance } from '@/database/tables/finance';
import { api } from '@/services/api';
import { isRejected, requireSuccess } from '@/services/http/responseEnvelope';
import type { FinanceBody } from '@/services/ranchApiTypes';
import { createSessionGuard } from '@/services/session/sessionGuard';
import type { Finance } from '@/store/rows';
import { store } from '@/store/store';
import { pullPreferences } from '../preferences/pull';
import { getPreference } from '../preferences/storedPreferences';
import { pushInSequence, pushPending } from '../shared/pushPending';
import { toCommonColumns } from '../shared/recordColumns';
import { NO_SERVER_ID } from '../shared/serverIds';
import { findAgentServerId } from './financeAgents';
import { toFinanceDetailRow } from './mapping';
import { FinanceDetailManager, FinanceManager, isUnsentFinance } from './tableManagers';

const details = pushPending({
  name: 'finance categories',
  describe: ({ financeType, description }) => ({ what: financeType, which: [description] }),
  pending: () => FinanceDetailManager.pending(),
  async send({ id, description, financeTypeId }) {
    const { result: made } = requireSuccess(
      await api.ADD_FINANCE_DETAILS({
        financeDetail: description,
        financeId: financeTypeId,
        frontendBatchId: id,
      }),
    );
    const detail = toFinanceDetailRow(made.financeTypeId)({ ...made, value: made.name });
    return async (writer) => {
      await FinanceDetailManager.storeServerIds(writer, [{ ...detail, id }]);
      await FinanceManager.updateWhere(writer, eq(finance.financeDetailLocalId, id), {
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

const bodyOf = async (row: Finance): Promise<FinanceBody> => ({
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
});

async function send({ id }: Finance) {
  const stillSignedIn = createSessionGuard();
  const row = await FinanceManager.first(and(eq(finance.id, id), isUnsentFinance));
  // Meanwhile a pull has brought it, or it was deleted.
  if (!row) return async () => {};
  const { isDeleted } = row;
  const agent = await findAgentServerId(row);
  const detailWaits = row.financeDetailLocalId && row.financeDetailId === NO_SERVER_ID;
  if (detailWaits || Object.values(agent).includes(NO_SERVER_ID)) return undefined;
  const body = { ...(await bodyOf(row)), ...agent };

  const note = (isUnanswered: boolean) =>
    database.write((writer) => {
      stillSignedIn();
      return FinanceManager.updateWhere(writer, eq(finance.id, id), { isUnanswered });
    });
  await note(true);
  try {
    const { result: made } = requireSuccess(await api.ADD_FINANCE(body));
    // A repeat may be answered like the first, which was not deleted.
    if (isDeleted && !made.isDeleted) requireSuccess(await api.DELETE_FINANCE({ ids: [made.id] }));
    return async (writer: Writer) => {
      const now = await FinanceManager.byLocalId(id, writer);
      // It was deleted on its way: the next push tells the back end.
      if (now?.isDeleted && !isDeleted) return false;
      const state = { isDeleted: isDeleted || made.isDeleted, isUnanswered: false };
      return FinanceManager.storeServerIds(writer, [
        { ...toCommonColumns(made), ...agent, ...state, id },
      ]);
    };
  } catch (error) {
    // An earlier try may have arrived all the same.
    if (isRejected(error) && !row.isUnanswered) await note(false);
    throw error;
  }
}

const records = pushPending({
  name: 'finance records',
  describe: ({ financeType, financeDetail, amount }) => ({
    what: financeType,
    which: [financeDetail, String(amount)],
  }),
  pending: () => FinanceManager.where(isUnsentFinance),
  send,
});

/** Money is sent after the list values: records name their vendors and customers. */
export const financePush = {
  push: pushInSequence(details, records),
  unsent: async () =>
    (
      await Promise.all([FinanceDetailManager.pending(), FinanceManager.where(isUnsentFinance)])
    ).flat(),
};
