import {
  FINANCE_TYPE,
  type FinanceChartCategory,
  financeChartCategories,
} from '@/constants/finance';
import { database } from '@/database/database';

/** The sum of all finance records in one category. */
export interface CategoryTotal {
  financeTypeId: number;
  financeDetailId: number;
  name: string | null;
  /** The sum in thousandths of the currency unit. Adding integers causes no rounding errors. */
  thousandths: number;
  /** The date of the earliest finance record in the category. */
  since: number | null;
}

/** Returns the sum of each category, in the order in which the categories were first used. */
export const getCategoryTotals = () =>
  database.records<CategoryTotal>(
    `SELECT financeTypeId, financeDetailId, financeDetail AS name,
       sum(CAST(round(amount * 1000) AS INTEGER)) AS thousandths,
       min(nullif(recordDate, 0)) AS since
     FROM finance WHERE isDeleted = 0
     GROUP BY financeTypeId, financeDetailId, financeDetail ORDER BY min(rowid)`,
  );

const filterByType = (categories: readonly CategoryTotal[], type: number) =>
  categories.filter(({ financeTypeId }) => financeTypeId === type);

const sumThousandths = (categories: readonly CategoryTotal[]) =>
  categories.reduce((total, { thousandths }) => total + thousandths, 0);

export interface FinanceTotal {
  total: number;
  /**
   * The total amount of each category, by the category's name. Categories with the same name are
   * added up.
   */
  lines: { name: string; amount: number }[];
  parts: (FinanceChartCategory & { amount: number; percent: number })[];
}

/**
 * Returns the total of all incomes or of all expenses, and the amounts of the categories and of the
 * chart's parts.
 */
export function sumIncomeOrExpensesByCategory(
  categories: readonly CategoryTotal[],
  type: number,
): FinanceTotal {
  const own = filterByType(categories, type);
  const total = sumThousandths(own);
  const names = [...new Set(own.map(({ name }) => name ?? ''))];
  const parts = financeChartCategories[type] ?? [];
  const partOf = ({ financeDetailId }: CategoryTotal) =>
    parts.find(({ categoryIds }) => !categoryIds || categoryIds.includes(financeDetailId));
  return {
    total: total / 1000,
    lines: names.map((name) => ({
      name,
      amount: sumThousandths(own.filter((category) => (category.name ?? '') === name)) / 1000,
    })),
    parts: parts.map((part) => {
      const amount = sumThousandths(own.filter((category) => partOf(category) === part));
      return { ...part, amount: amount / 1000, percent: total ? (100 * amount) / total : 0 };
    }),
  };
}

/** Returns the sum of all incomes minus all expenses. */
export const getFinanceBalance = (categories: readonly CategoryTotal[]) =>
  (sumThousandths(filterByType(categories, FINANCE_TYPE.INCOME)) -
    sumThousandths(filterByType(categories, FINANCE_TYPE.EXPENSE))) /
  1000;

/** Returns the date of the earliest finance record, or `undefined` if there are no records. */
export function getFirstFinanceRecordDate(categories: readonly CategoryTotal[]) {
  const days = categories.flatMap(({ since }) => since ?? []);
  return days.length > 0 ? Math.min(...days) : undefined;
}
