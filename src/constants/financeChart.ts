import type { TranslationKey } from '@/localization/translationKey';
import { FINANCE_TYPE } from './serverIds';

export interface FinanceChartPart {
  label: TranslationKey;
  color: string;
  /** The back end's categories that count here; the last part takes all others. */
  categoryIds?: readonly number[];
}

/** What the ring of the finances shows, in the order of its legend. */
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
