import { fillPlaceholders } from '@/localization/fillPlaceholders';
import type { Translate } from '@/localization/translationKey';
import { formatMoney, isAmount } from '@/utils/numbers';

interface Shared {
  /** As a form holds it. */
  total: unknown;
  count: number;
  unit: string | undefined;
  by?: 'FOR_EACH_ANIMAL' | 'FOR_EACH_PASTURE';
  decimals?: number;
}

/** What a total makes for each, so that nobody takes it for the price of one: "$66.67 for each animal" */
export function amountPerAnimalText(
  t: Translate,
  { total, count, unit, by = 'FOR_EACH_ANIMAL', decimals = 2 }: Shared,
): string | undefined {
  if (count < 2 || !isAmount(String(total)) || !Number(total)) return undefined;
  return fillPlaceholders(t(by), formatMoney((Number(total) / count).toFixed(decimals), unit));
}
