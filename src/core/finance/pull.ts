import { FINANCE_TYPE } from '@/constants/ids';
import type { Writer } from '@/database/database';
import { api } from '@/services/api';
import { identity } from '../shared/described';
import { pullPages } from '../shared/pullPages';
import { pullWhole } from '../shared/pullWhole';
import { readable } from '../shared/readable';
import { inTurn } from '../shared/singleFlight';
import { financeDetailOf, pulledFinance } from './mapping';
import { FinanceDetailManager, FinanceManager, FinanceTypeManager } from './table';

/** What else is done in the write that stores what has come. */
export const arrivals: ((writer: Writer) => Promise<void>)[] = [];

const greet = async (writer: Writer) => {
  for (const meet of arrivals) await meet(writer);
};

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
      await greet(writer);
    },
  );

const pullRecords = () =>
  pullPages({
    key: 'finance',
    request: api.GET_FINANCE,
    items: ({ rows }) => rows?.map((row) => ({ ...row, id: row.financeId })),
    async store(writer, records) {
      await FinanceManager.storePulled(writer, readable(records, pulledFinance));
      await greet(writer);
    },
  });

/** Brings the categories and what has changed of the records. */
export const pullFinance = inTurn(async () => {
  await pullChoices();
  await pullRecords();
});
