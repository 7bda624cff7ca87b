import { toChoices } from '@/localization/translateChoices';
import type { Translate, TranslationKey } from '@/localization/translationKey';

/**
 * Server ids of the two types of finance records. An income has a customer, an expense has a
 * vendor.
 */
export const FINANCE_TYPE = { INCOME: 1, EXPENSE: 2 } as const;

export const FINANCE_TYPES_TRANSLATION = (t: Translate) =>
  toChoices(t, [1, 'INCOME'], [2, 'EXPENSE']);

export interface FinanceChartCategory {
  label: TranslationKey;
  color: string;
  /**
   * Server ids of the finance categories that this part of the chart contains. The last part has no
   * ids and contains all categories that are in no other part.
   */
  categoryIds?: readonly number[];
}

/**
 * Parts of the ring charts that show income and expenses by category, in the order of the legend.
 */
export const financeChartCategories: Record<number, readonly FinanceChartCategory[]> = {
  [FINANCE_TYPE.INCOME]: [
    { label: 'SALES_OF_CATTLES', color: '#69B8FF', categoryIds: [8] },
    { label: 'PASTURE_RENT', color: '#590696', categoryIds: [9] },
    { label: 'PRODUCT_SALES', color: '#25A96D', categoryIds: [10] },
    { label: 'OTHER', color: '#F4B133' },
  ],
  [FINANCE_TYPE.EXPENSE]: [
    { label: 'PASTURE_MAINTENANCE', color: 'red', categoryIds: [2] },
    { label: 'BREEDING_COST', color: '#25A96D', categoryIds: [5] },
    { label: 'PASTURES_BOUGHT', color: '#69B8FF', categoryIds: [4] },
    { label: 'CATTLES_PURCHASED', color: '#590696', categoryIds: [1] },
    { label: 'OTHER', color: '#F4B133' },
  ],
};
