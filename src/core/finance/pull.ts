import { FINANCE_TYPE } from '@/constants/finance';
import { api } from '@/services/api';
import { shareNextRun } from '@/utils/promises';
import { pullChangesByPage } from '../shared/pullChangesByPage';
import { pullUnpaged } from '../shared/pullUnpaged';
import { mapSkippingErrors, toCommonColumns } from '../shared/serverRecordsToRows';
import { toFinanceCategoryRow, toFinanceRow } from './mapping';
import { FinanceCategoryManager, FinanceManager, FinanceTypeManager } from './tableManagers';

const pullCategories = () =>
  pullUnpaged(
    ['financeType', 'financeDetail'],
    api.GET_FINANCE_TYPES_DETAILS(),
    async (writer, lists) => {
      const { financeTypes, expenseDetails, incomeDetails } = lists ?? {};
      if (!financeTypes || !expenseDetails || !incomeDetails) return false;
      await FinanceTypeManager.storePulled(
        writer,
        financeTypes.map((type) => ({ ...toCommonColumns(type), description: type.value })),
      );
      return FinanceCategoryManager.storePulled(writer, [
        ...expenseDetails.map(toFinanceCategoryRow(FINANCE_TYPE.EXPENSE)),
        ...incomeDetails.map(toFinanceCategoryRow(FINANCE_TYPE.INCOME)),
      ]);
    },
  );

const pullRecords = () =>
  pullChangesByPage({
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
