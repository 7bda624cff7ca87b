import { FINANCE_TYPE } from '@/constants/ids';
import type { Writer } from '@/database/database';
import type { NewRow, SyncedTable, tableManager } from '@/database/tableManager';
import { api } from '@/services/api';
import { identity } from '../shared/described';
import { pullPages } from '../shared/pullPages';
import { pullWhole } from '../shared/pullWhole';
import { readable } from '../shared/readable';
import { inTurn } from '../shared/singleFlight';
import { financeDetailOf, pulledFinance } from './mapping';
import { FinanceDetailManager, FinanceManager, FinanceTypeManager } from './table';

/** What else is done in the write that stores what has come, told the numbers that are new here. */
export const arrivals = new Map<
  SyncedTable,
  (writer: Writer, numbers: number[]) => Promise<void>
>();

async function arrive<Table extends SyncedTable>(
  writer: Writer,
  manager: ReturnType<typeof tableManager<Table>>,
  rows: (NewRow<Table> & { sv_id: number })[],
) {
  const numbers = rows.map(({ sv_id }) => sv_id);
  const known = await manager.localIds(writer, numbers);
  await manager.storePulled(writer, rows);
  await arrivals.get(manager.table)?.(
    writer,
    numbers.filter((number) => !known.has(number)),
  );
}

const pullChoices = () =>
  pullWhole(
    ['financeType', 'financeDetail'],
    api.GET_FINANCE_TYPES_DETAILS(),
    async (writer, { financeTypes, expenseDetails, incomeDetails }) => {
      await FinanceTypeManager.storePulled(
        writer,
        financeTypes.map((type) => ({ ...identity(type), description: type.value })),
      );
      await arrive(writer, FinanceDetailManager, [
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
    store: (writer, records) => arrive(writer, FinanceManager, readable(records, pulledFinance)),
  });

/** Brings the categories and what has changed of the records. */
export const pullFinance = inTurn(async () => {
  await pullChoices();
  await pullRecords();
});
