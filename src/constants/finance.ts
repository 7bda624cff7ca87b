import type { TranslationKey } from '@/localization/translationKey';
import { FINANCE_TYPE } from './ids';

export interface FinancePart {
  label: TranslationKey;
  color: string;
  /** The back end's categories that count here; the last part takes all others. */
  details?: readonly number[];
}

/** What the ring of the finances shows, in the order of its legend. */
export const financeParts: Record<number, readonly FinancePart[]> = {
  [FINANCE_TYPE.INCOME]: [
    { label: 'SALES_OF_CATTLES', color: '#69B8FF', details: [8] },
    { label: 'PASTURE_RENT', color: '#590696', details: [9] },
    { label: 'PRODUCT_SALES', color: '#25A96D', details: [10] },
    { label: 'OTHER', color: '#F4B133' },
  ],
  [FINANCE_TYPE.EXPENSE]: [
    { label: 'PASTURE_MAINTENANCE', color: 'red', details: [2] },
    { label: 'BREEDING_COST', color: '#25A96D', details: [5] },
    { label: 'PASTURES_BOUGHT', color: '#69B8FF', details: [4] },
    { label: 'CATTLES_PURCHASED', color: '#590696', details: [1] },
    { label: 'OTHER', color: '#F4B133' },
  ],
};
