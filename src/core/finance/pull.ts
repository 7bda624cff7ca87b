import { FINANCE_TYPE } from '@/constants/serverIds';
import { api } from '@/services/api';
import { mapSkippingErrors } from '../shared/mapSkippingErrors';
import { pullPages } from '../shared/pullPages';
import { pullUnpaged } from '../shared/pullUnpaged';
import { commonColumns } from '../shared/recordColumns';
import { shareNextRun } from '../shared/singleFlight';
import { financeDetailOf, pulledFinance } from './mapping';
import { FinanceDetailManager, FinanceManager, FinanceTypeManager } from './table';

const pullChoices = () =>
  pullUnpaged(
    ['financeType', 'financeDetail'],
    api.GET_FINANCE_TYPES_DETAILS(),
    async (writer, { financeTypes, expenseDetails, incomeDetails }) => {
      await FinanceTypeManager.storePulled(
        writer,
        financeTypes.map((type) => ({ ...commonColumns(type), description: type.value })),
      );
      await FinanceDetailManager.storePulled(writer, [
        ...expenseDetails.map(financeDetailOf(FINANCE_TYPE.EXPENSE)),
        ...incomeDetails.map(financeDetailOf(FINANCE_TYPE.INCOME)),
      ]);
    },
  );

const pullRecords = () =>
  pullPages({
    key: 'finance',
    request: api.GET_FINANCE,
    items: ({ rows }) => rows?.map((row) => ({ ...row, id: row.financeId })),
    store: (writer, records) =>
      FinanceManager.storePulled(writer, mapSkippingErrors(records, pulledFinance)),
  });

/** Brings the categories and what has changed of the records. */
export const pullFinance = shareNextRun(async () => {
  await pullChoices();
  await pullRecords();
});
