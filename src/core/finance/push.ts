import { and, eq, type SQL } from 'drizzle-orm';
import { finance, financeDetail } from '@/database/tables/money';
import { api } from '@/services/api';
import { accepted } from '@/services/http/envelope';
import type { FinanceBody } from '@/services/ranchRecords';
import type { Finance } from '@/store/rows';
import { store } from '@/store/store';
import { pullPreferences } from '../preferences/pull';
import { getPreference } from '../preferences/table';
import { identity } from '../shared/described';
import { inSequence, pushPending } from '../shared/pushPending';
import { WAITING } from '../shared/serverIds';
import { inTurn } from '../shared/singleFlight';
import { agentOf } from './agents';
import { financeDetailOf } from './mapping';
import { sendOnce } from './sendOnce';
import { deletionWaits, FinanceDetailManager, FinanceManager } from './table';

const detail = sendOnce({
  manager: FinanceDetailManager,
  alike: [financeDetail.description, financeDetail.financeTypeId],
  async accept(writer, row) {
    await FinanceDetailManager.accept(writer, [row]);
    await FinanceManager.patch(writer, eq(finance.financeDetailLocalId, row.id), {
      financeDetailId: row.sv_id,
    });
  },
});

const details = pushPending({
  name: 'finance categories',
  called: ({ financeType, description }) => ({ what: financeType, which: [description] }),
  waiting: () => FinanceDetailManager.waiting(),
  send: (row) =>
    detail.send(
      row,
      () =>
        api.ADD_FINANCE_DETAILS({ financeDetail: row.description, financeId: row.financeTypeId }),
      (made) => financeDetailOf(made.financeTypeId)({ ...made, value: made.name }),
    ),
});

const record = sendOnce({
  manager: FinanceManager,
  alike: [
    finance.amount,
    finance.financeTypeId,
    finance.financeDetailId,
    finance.recordDate,
    finance.paymentDate,
    finance.notes,
  ],
  // Others may book the same.
  ours: () => eq(finance.administrator, store.getState().user.userInfo?.fullName ?? ''),
  accept: (writer, row) => FinanceManager.accept(writer, [row]),
});

/** A phone that sends before its first pull has yet to learn it. */
const currency = () =>
  getPreference('CurrencyUnit').catch(async () => {
    await pullPreferences();
    return getPreference('CurrencyUnit');
  });

const called = ({ financeType, financeDetail, amount }: Finance) => ({
  what: financeType,
  which: [financeDetail, String(amount)],
});

/** One that was deleted before it was sent is never sent. */
const unsentRecords = () =>
  FinanceManager.where(and(eq(finance.sv_id, WAITING), eq(finance.isDeleted, false)) as SQL);

const records = pushPending({
  name: 'finance records',
  called,
  waiting: unsentRecords,
  async send(row) {
    const agent = await agentOf(row);
    const detailWaits = row.financeDetailLocalId && row.financeDetailId === WAITING;
    if (detailWaits || Object.values(agent).includes(WAITING)) return undefined;
    const body: FinanceBody = {
      financeTypeId: row.financeTypeId,
      financeDetailId: row.financeDetailId,
      recordDate: new Date(row.recordDate).toISOString(),
      paymentDate: new Date(row.paymentDate).toISOString(),
      notes: row.notes,
      isDeleted: false,
      amount: row.amount,
      priceUnitId: await currency(),
      administratedById: store.getState().user.userInfo?.id as number,
      ...agent,
    };
    return record.send(
      row,
      () => api.ADD_FINANCE(body),
      (made) => ({ ...identity(made), ...agent, isDeleted: made.isDeleted }),
    );
  },
});

const deletions = pushPending({
  name: 'deleted finance records',
  called,
  waiting: () => FinanceManager.where(deletionWaits),
  async send({ id }) {
    await record.settle();
    const row = await FinanceManager.byLocalId(id);
    if (row?.sv_id) accepted(await api.DELETE_FINANCE({ ids: [row.sv_id] }));
    return (writer) => record.forget(writer, id);
  },
});

const unsent = async () =>
  (
    await Promise.all([
      FinanceDetailManager.waiting(),
      unsentRecords(),
      FinanceManager.where(deletionWaits),
    ])
  ).flat();

/** Money is sent after the list values: records name their vendors and customers. */
export const financePush = {
  // One at a time: each asks what became of the record that was sent before.
  push: inTurn(inSequence(details, records, deletions)),
  unsent,
};
