import { desc, eq, gt, lt, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { and, or } from '@/database/conditions';
import { finance, financeDetail } from '@/database/tables/finance';
import type { FinanceFilters } from '@/store/filters';
import {
  getDateTimeWithEndOfDay,
  getDateTimeWithStartOfDay,
  getUnixTimestamp,
} from '@/utils/dates';
import { serverIdSql } from '../shared/serverIds';
import { FinanceDetailManager, FinanceManager } from './tableManagers';

const present = eq(finance.isDeleted, false);

/** From one day on, up to another; the very first and last second are left out. */
const onDays = (
  column: SQLiteColumn,
  from: string | null | undefined,
  to: string | null | undefined,
) => [
  from ? gt(column, getDateTimeWithStartOfDay(from).getTime()) : undefined,
  to ? lt(column, getUnixTimestamp(getDateTimeWithEndOfDay(to))) : undefined,
];

/** Records name a category by its local id, too, if it had no number when they were made. */
const ofCategory = (detail: string | number) =>
  or(
    eq(finance.financeDetailId, serverIdSql(financeDetail, detail)),
    eq(finance.financeDetailLocalId, String(detail)),
  );

const HISTORY_PAGE = 50;

/** The history: what meets every filter that is set, latest first; all of it, or one page. */
export function getFilter(filters: Partial<FinanceFilters>, page?: number) {
  const { FINANCE_TYPE: type, INCOME_EXPENSE_DETAIL: detail } = filters;
  const met = and(
    present,
    type == null ? undefined : eq(finance.financeTypeId, type),
    detail == null ? undefined : ofCategory(detail),
    ...onDays(finance.paymentDate, filters.PAYMENT_DATE_FROM, filters.PAYMENT_DATE_TO),
    ...onDays(finance.recordDate, filters.RECORD_FROM, filters.RECORD_TO),
  );
  const part = page ? sql`LIMIT ${HISTORY_PAGE} OFFSET ${(page - 1) * HISTORY_PAGE}` : sql``;
  return FinanceManager.find(
    sql`WHERE ${met} ORDER BY ${desc(finance.recordDate)}, rowid DESC ${part}`,
  );
}

/** The categories of incomes or of expenses. */
export const getFinanceDetails = (financeTypeId: number) =>
  FinanceDetailManager.where(eq(financeDetail.financeTypeId, financeTypeId));
