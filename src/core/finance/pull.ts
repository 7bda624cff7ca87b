import { FINANCE_TYPE } from '@/constants/financeTypeIds';
import { api } from '@/services/api';
import { mapSkippingErrors } from '../shared/mapSkippingErrors';
import { pullPages } from '../shared/pullPages';
import { pullUnpaged } from '../shared/pullUnpaged';
import { toCommonColumns } from '../shared/recordColumns';
import { shareNextRun } from '../shared/singleFlight';
import { toFinanceDetailRow, toFinanceRow } from './mapping';
import { FinanceDetailManager, FinanceManager, FinanceTypeManager } from './tableManagers';

const pullCategories = () =>
  pullUnpaged(
    ['financeType', 'financeDetail'],
    api.GET_FINANCE_TYPES_DETAILS(),
    async (writer, { financeTypes, expenseDetails, incomeDetails }) => {
      await FinanceTypeManager.storePulled(
        writer,
        financeTypes.map((type) => ({ ...toCommonColumns(type), description: type.value })),
      );
      await FinanceDetailManager.storePulled(writer, [
        ...expenseDetails.map(toFinanceDetailRow(FINANCE_TYPE.EXPENSE)),
        ...incomeDetails.map(toFinanceDetailRow(FINANCE_TYPE.INCOME)),
      ]);
    },
  );

const pullRecords = () =>
  pullPages({
    key: 'finance',
    request: api.GET_FINANCE,
    items: ({ rows }) => rows?.map((row) => ({ ...row, id: row.financeId })),
    store: (writer, records) =>
      FinanceManager.storePulled(writer, mapSkippingErrors(records, toFinanceRow)),
  });

/** Pulls all finance categories and the changed finance records. */
export const pullFinance = shareNextRun(async () => {
  await pullCategories();
  await pullRecords();
});
