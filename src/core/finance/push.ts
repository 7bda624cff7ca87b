import { eq } from 'drizzle-orm';
import { database, type Writer } from '@/database/database';
import { and } from '@/database/sqlConditions';
import { finance } from '@/database/tables/finance';
import { api } from '@/services/api';
import { isRejectedByServer, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import type { FinanceBody } from '@/services/ranchApiTypes';
import { createSessionGuard } from '@/services/session/sessionGuard';
import type { Finance } from '@/store/recordTypes';
import { store } from '@/store/store';
import { pullPreferences } from '../preferences/pull';
import { getRawPreferenceValue } from '../preferences/storedRanchPreferences';
import { createPush, createPushSequence } from '../shared/createPush';
import { NO_SERVER_ID } from '../shared/serverIds';
import { toCommonColumns } from '../shared/serverRecordsToRows';
import { toFinanceCategoryRow } from './mapping';
import { FinanceCategoryManager, FinanceManager, unsentFinanceCondition } from './tableManagers';
import { findFinanceAgentServerId } from './vendorAndCustomerServerIds';

const pushCategories = createPush({
  name: 'finance categories',
  describe: ({ financeType, description }) => ({ what: financeType, which: [description] }),
  pending: () => FinanceCategoryManager.pending(),
  async send({ id, description, financeTypeId }) {
    const { result: created } = requireSuccess(
      await api.ADD_FINANCE_DETAILS({
        financeDetail: description,
        financeId: financeTypeId,
        frontendBatchId: id,
      }),
    );
    const detail = toFinanceCategoryRow(created.financeTypeId)({ ...created, value: created.name });
    return async (writer) => {
      await FinanceCategoryManager.storeServerIds(writer, [{ ...detail, id }]);
      // The server returns the existing category if only upper and lower case differ.
      await FinanceManager.updateWhere(writer, eq(finance.financeDetailLocalId, id), {
        financeDetailId: created.id,
        financeDetail: created.name,
      });
    };
  },
});

/**
 * Returns the id of the ranch's currency. Pulls the ranch's preferences if this device does not
 * have them yet.
 */
const getCurrencyId = () =>
  getRawPreferenceValue('CurrencyUnit').catch(async () => {
    await pullPreferences();
    return getRawPreferenceValue('CurrencyUnit');
  });

const toRequestBody = async (row: Finance): Promise<FinanceBody> => ({
  financeTypeId: row.financeTypeId,
  financeDetailId: row.financeDetailId,
  recordDate: new Date(row.recordDate).toISOString(),
  paymentDate: new Date(row.paymentDate).toISOString(),
  notes: row.notes,
  isDeleted: row.isDeleted,
  amount: row.amount,
  priceUnitId: await getCurrencyId(),
  administratedById: store.getState().user.userInfo?.id as number,
  frontendBatchId: row.id,
});

async function send({ id }: Finance) {
  const stillSignedIn = createSessionGuard();
  const row = await FinanceManager.first(and(eq(finance.id, id), unsentFinanceCondition));
  // The finance record need not be sent any more: a pull has set its server id, or the user has
  // deleted it.
  if (!row) return async () => {};
  const { isDeleted } = row;
  const agent = await findFinanceAgentServerId(row);
  const isCategoryPending = row.financeDetailLocalId && row.financeDetailId === NO_SERVER_ID;
  if (isCategoryPending || Object.values(agent).includes(NO_SERVER_ID)) return undefined;
  const body = { ...(await toRequestBody(row)), ...agent };

  const setUnanswered = (isUnanswered: boolean) =>
    database.write((writer) => {
      stillSignedIn();
      return FinanceManager.updateWhere(writer, eq(finance.id, id), { isUnanswered });
    });
  await setUnanswered(true);
  try {
    const { result: created } = requireSuccess(await api.ADD_FINANCE(body));
    // If the app sends a finance record twice, the server repeats its first response. The user may
    // have deleted the record since, so the deletion is sent separately.
    if (isDeleted && !created.isDeleted)
      requireSuccess(await api.DELETE_FINANCE({ ids: [created.id] }));
    return async (writer: Writer) => {
      const now = await FinanceManager.byLocalId(id, writer);
      // The user has deleted the finance record while it was being sent. The next push sends the
      // deletion.
      if (now?.isDeleted && !isDeleted) return false;
      const state = { isDeleted: isDeleted || created.isDeleted, isUnanswered: false };
      return FinanceManager.storeServerIds(writer, [
        { ...toCommonColumns(created), ...agent, ...state, id },
      ]);
    };
  } catch (error) {
    if (isRejectedByServer(error)) await setUnanswered(false);
    throw error;
  }
}

const pushRecords = createPush({
  name: 'finance records',
  describe: ({ financeType, financeDetail, amount }) => ({
    what: financeType,
    which: [financeDetail, String(amount)],
  }),
  pending: () => FinanceManager.where(unsentFinanceCondition),
  send,
});

/**
 * Push list values before finance records, because these refer to vendors and customers, which are
 * list values.
 */
export const financePush = {
  push: createPushSequence(pushCategories, pushRecords),
  unsent: async () =>
    (
      await Promise.all([
        FinanceCategoryManager.pending(),
        FinanceManager.where(unsentFinanceCondition),
      ])
    ).flat(),
};
