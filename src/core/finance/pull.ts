import { FINANCE_TYPE } from '@/constants/ids';
import { api } from '@/services/api';
import { identity } from '../shared/described';
import { pullPages } from '../shared/pullPages';
import { pullWhole } from '../shared/pullWhole';
import { readable } from '../shared/readable';
import { inTurn } from '../shared/singleFlight';
import { financeDetailOf, pulledFinance } from './mapping';
import { FinanceDetailManager, FinanceManager, FinanceTypeManager } from './table';

const pullChoices = () =>
  pullWhole(
    ['financeType', 'financeDetail'],
    api.GET_FINANCE_TYPES_DETAILS(),
    async (writer, { financeTypes, expenseDetails, incomeDetails }) => {
      await FinanceTypeManager.storePulled(
        writer,
        financeTypes.map((type) => ({ ...identity(type), description: type.value })),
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
      FinanceManager.storePulled(writer, readable(records, pulledFinance)),
  });

/** Brings the categories and what has changed of the records. */
export const pullFinance = inTurn(async () => {
  await pullChoices();
  await pullRecords();
});
