import { endOfDay } from 'date-fns/endOfDay';
import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import { subYears } from 'date-fns/subYears';
import { and, desc, eq, gt, gte, lt, lte, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { finance, financeDetail } from '@/database/tables/money';
import type { FinanceFilters } from '@/store/filters';
import {
  getDateTimeWithEndOfDay,
  getDateTimeWithStartOfDay,
  getUnixTimestamp,
} from '@/utils/dates';
import { FinanceDetailManager, FinanceManager } from './table';

const present = eq(finance.isDeleted, false);

/** Every record that is not deleted. */
export const getAllFinanceList = () => FinanceManager.where(present);

/** From the first day to the last, or one day alone; the very first and last second are left out. */
function onDays(
  column: SQLiteColumn,
  from: string | null | undefined,
  to: string | null | undefined,
) {
  if (!from) return undefined;
  const start = getDateTimeWithStartOfDay(from).getTime();
  const end = getUnixTimestamp(getDateTimeWithEndOfDay(to || from));
  return and(gt(column, start), lt(column, end));
}

/** The history: what meets every filter that is set, latest first. */
export function getFilter(filters: Partial<FinanceFilters>) {
  const { FINANCE_TYPE: type, INCOME_EXPENSE_DETAIL: detail } = filters;
  // A category is chosen by its local id as long as it has no number.
  const detailColumn =
    typeof detail === 'string' ? finance.financeDetailLocalId : finance.financeDetailId;
  const met = and(
    present,
    type == null ? undefined : eq(finance.financeTypeId, type),
    detail == null ? undefined : eq(detailColumn, detail),
    onDays(finance.paymentDate, filters.PAYMENT_DATE_FROM, filters.PAYMENT_DATE_TO),
    onDays(finance.recordDate, filters.RECORD_FROM, filters.RECORD_TO),
  ) as SQL;
  return FinanceManager.find(sql`WHERE ${met} ORDER BY ${desc(finance.recordDate)}`);
}

/** The categories of incomes or of expenses. */
export const getFinanceDetails = (financeTypeId: number) =>
  FinanceDetailManager.where(eq(financeDetail.financeTypeId, financeTypeId));

/** When each period of the summary began, by its number in `CUSTOM_DATEWISE_LIST`. */
const began: Record<number, (now: Date) => Date> = {
  2: (now) => subDays(now, 1),
  3: (now) => startOfDay(subDays(now, 7)),
  4: (now) => startOfDay(subDays(now, 30)),
  5: (now) => startOfDay(subYears(now, 1)),
};

/** The records that were entered within a period of the summary; the first asks for its own days. */
export function getChartFilter(period: number, [first, last] = [new Date(), new Date()]) {
  const from = began[period]?.(new Date()) ?? startOfDay(first);
  const to = period in began ? new Date() : endOfDay(last);
  return FinanceManager.where(
    and(
      present,
      gte(finance.created_at, from.getTime()),
      lte(finance.created_at, to.getTime()),
    ) as SQL,
  );
}
