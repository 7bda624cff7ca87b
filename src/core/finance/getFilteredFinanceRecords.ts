import { endOfDay } from 'date-fns/endOfDay';
import { startOfDay } from 'date-fns/startOfDay';
import { desc, eq, gte, lte, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { and, or } from '@/database/sqlConditions';
import { financeDetail } from '@/database/tables/financeCategories';
import { finance } from '@/database/tables/financeRecordsAndTypes';
import type { FinanceFilters } from '@/store/defaultListFilters';
import { type DateValue, parseDateValue } from '@/utils/parseDates';
import { getServerIdSql } from '../shared/serverIds';
import { FinanceManager } from './tableManagers';

const getDateTimeWithStartOfDay = (date: DateValue) => startOfDay(parseDateValue(date));

const getDateTimeWithEndOfDay = (date: DateValue) => endOfDay(parseDateValue(date));

const isNotDeleted = eq(finance.isDeleted, false);

/** Returns SQL conditions for finance records of a range of days. `from` or `to` may be missing. */
const onDays = (
  column: SQLiteColumn,
  from: string | null | undefined,
  to: string | null | undefined,
) => [
  from ? gte(column, getDateTimeWithStartOfDay(from).getTime()) : undefined,
  to ? lte(column, getDateTimeWithEndOfDay(to).getTime()) : undefined,
];

/**
 * Returns an SQL condition for the finance records of a category. Older records may refer to the
 * category's local id.
 */
const hasCategory = (categoryId: string | number) =>
  or(
    eq(finance.financeDetailId, getServerIdSql(financeDetail, categoryId)),
    eq(finance.financeDetailLocalId, String(categoryId)),
  );

const HISTORY_PAGE = 50;

/**
 * Returns the finance records that match all filters, latest first. Returns either all records or
 * one page.
 */
export function getFilter(filters: Partial<FinanceFilters>, page?: number) {
  const { FINANCE_TYPE: type, INCOME_EXPENSE_DETAIL: categoryId } = filters;
  const condition = and(
    isNotDeleted,
    type == null ? undefined : eq(finance.financeTypeId, type),
    categoryId == null ? undefined : hasCategory(categoryId),
    ...onDays(finance.paymentDate, filters.PAYMENT_DATE_FROM, filters.PAYMENT_DATE_TO),
    ...onDays(finance.recordDate, filters.RECORD_FROM, filters.RECORD_TO),
  );
  const limit = page ? sql`LIMIT ${HISTORY_PAGE} OFFSET ${(page - 1) * HISTORY_PAGE}` : sql``;
  return FinanceManager.find(
    sql`WHERE ${condition} ORDER BY ${desc(finance.recordDate)}, rowid DESC ${limit}`,
  );
}
