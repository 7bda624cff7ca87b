import { endOfDay } from 'date-fns/endOfDay';
import { startOfDay } from 'date-fns/startOfDay';
import { desc, eq, gte, inArray, lte, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { database, type Writer } from '@/database/database';
import { and, or } from '@/database/sqlConditions';
import { finance, financeDetail } from '@/database/tables/finance';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';
import type { FinanceFilters } from '@/store/defaultListFilters';
import type { Finance } from '@/store/recordTypes';
import { type DateValue, parseDateValue } from '@/utils/parseDates';
import { getServerIdSql, NO_SERVER_ID } from '../shared/serverIds';
import { FinanceMapDTOTOModel, type NewFinanceRecord } from './mapping';
import { FinanceCategoryManager, FinanceManager } from './tableManagers';

export const getTimestampsOfNewRow = () => ({ created_at: Date.now(), updated_at: Date.now() });

/**
 * Adds an income or expense in the transaction that stores its cause, such as an activity.
 * Activities and pastures know only the English name of their category. The list of categories has
 * it in the user's language, in which the server returns the record, too.
 */
export async function addFinanceRecord(writer: Writer, record: NewFinanceRecord) {
  const [category] = await FinanceCategoryManager.byServerIds([record.financeDetailId], writer);
  const financeDetails = category?.description || record.financeDetails;
  return FinanceManager.insert(writer, [
    { ...FinanceMapDTOTOModel({ ...record, financeDetails }), ...getTimestampsOfNewRow() },
  ]);
}

/** Adds an income or expense to the local database. The next sync sends it. */
export const addNewFinance = createAsyncAction('ADD_FINANCE', async (record: NewFinanceRecord) => {
  const [added] = await database.write((writer) => addFinanceRecord(writer, record));
  return added as Finance;
});

async function deleteRecords(localIds: string[]): Promise<void> {
  const serverIds = (await FinanceManager.byLocalIds(localIds)).map(({ sv_id }) => sv_id);
  const knownToServer = serverIds.filter((id) => id !== NO_SERVER_ID);
  if (knownToServer.length > 0) requireSuccess(await api.DELETE_FINANCE({ ids: knownToServer }));
  const left = await database.write(async (writer) => {
    const chosen = inArray(finance.id, localIds);
    const withSameServerId = and(chosen, inArray(finance.sv_id, serverIds));
    await FinanceManager.updateWhere(writer, withSameServerId, { isDeleted: true });
    return FinanceManager.where(and(chosen, eq(finance.isDeleted, false)), writer);
  });
  // A sync has sent these finance records while the code above was deleting the unsent records.
  // They now have server ids, so they must be deleted on the server, too.
  if (left.length > 0) await deleteRecords(left.map(({ id }) => id));
}

/** Deletes finance records. Records that have a server id can only be deleted online. */
export const deleteFinance = createAsyncAction('DELETE_FINANCE', (records: Finance[]) =>
  deleteRecords(records.map(({ id }) => id)),
);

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
