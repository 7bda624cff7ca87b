import type { TranslationKey } from '@/localization/translationKey';
import { FINANCE_TYPE } from './serverIds';

export interface FinanceChartPart {
  label: TranslationKey;
  color: string;
  /**
   * Server ids of the finance categories in this part of the chart. The last part has none and
   * contains all other categories.
   */
  categoryIds?: readonly number[];
}

/** Parts of the ring charts for income and expenses, in the order of the legend. */
export const financeChartParts: Record<number, readonly FinanceChartPart[]> = {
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
