import { type FinanceChartPart, financeChartParts } from '@/constants/financeChart';
import { FINANCE_TYPE } from '@/constants/serverIds';
import { database } from '@/database/database';

/** One of the names under which money was earned or spent. */
export interface CategoryTotal {
  financeTypeId: number;
  financeDetailId: number;
  name: string | null;
  /** In thousandths: whole numbers add up to the cent, however many there are. */
  thousandths: number;
  /** The day of its first record. */
  since: number | null;
}

/** What all records come to, in the order in which the categories were first used. */
export const getCategoryTotals = () =>
  database.records<CategoryTotal>(
    `SELECT financeTypeId, financeDetailId, financeDetail AS name,
       sum(CAST(round(amount * 1000) AS INTEGER)) AS thousandths,
       min(nullif(recordDate, 0)) AS since
     FROM finance WHERE isDeleted = 0
     GROUP BY financeTypeId, financeDetailId, financeDetail ORDER BY min(rowid)`,
  );

const sum = (categories: readonly CategoryTotal[]) =>
  categories.reduce((total, { thousandths }) => total + thousandths, 0);

export interface FinanceTotal {
  total: number;
  /** Those of one name are one line, whatever their numbers. */
  lines: { name: string; amount: number }[];
  parts: (FinanceChartPart & { amount: number; percent: number })[];
}

/** All that was earned, or spent. */
export function getFinanceTotal(categories: readonly CategoryTotal[], type: number): FinanceTotal {
  const own = categories.filter(({ financeTypeId }) => financeTypeId === type);
  const total = sum(own);
  const names = [...new Set(own.map(({ name }) => name ?? ''))];
  const parts = financeChartParts[type] ?? [];
  const partOf = ({ financeDetailId }: CategoryTotal) =>
    parts.find(({ categoryIds: details }) => !details || details.includes(financeDetailId));
  return {
    total: total / 1000,
    lines: names.map((name) => ({
      name,
      amount: sum(own.filter((category) => (category.name ?? '') === name)) / 1000,
    })),
    parts: parts.map((part) => {
      const amount = sum(own.filter((category) => partOf(category) === part));
      return { ...part, amount: amount / 1000, percent: total ? (100 * amount) / total : 0 };
    }),
  };
}

/** What is left of what was earned. */
export const getBalance = (categories: readonly CategoryTotal[]) =>
  (sum(categories.filter(({ financeTypeId }) => financeTypeId === FINANCE_TYPE.INCOME)) -
    sum(categories.filter(({ financeTypeId }) => financeTypeId === FINANCE_TYPE.EXPENSE))) /
  1000;

/** The day on which the records begin; nothing without one. */
export function getFirstRecordDate(categories: readonly CategoryTotal[]) {
  const days = categories.flatMap(({ since }) => since ?? []);
  return days.length > 0 ? Math.min(...days) : undefined;
}
