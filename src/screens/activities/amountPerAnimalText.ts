import { fillPlaceholders } from '@/localization/fillPlaceholders';
import type { Translate } from '@/localization/translationKey';
import { formatMoney, isNormalizedAmount } from '@/utils/numbers';

interface DividedAmount {
  /** The total cost or price as the form stores it: a number or text. */
  total: unknown;
  count: number;
  unit: string | undefined;
  by?: 'FOR_EACH_ANIMAL' | 'FOR_EACH_PASTURE';
  decimals?: number;
}

/**
 * Returns a hint below a field for a total, such as "$66.67 for each animal", so that users don't
 * enter the price or quantity of one animal or pasture.
 */
export function getAmountPerAnimalText(
  t: Translate,
  { total, count, unit, by = 'FOR_EACH_ANIMAL', decimals = 2 }: DividedAmount,
): string | undefined {
  if (count < 2 || !isNormalizedAmount(String(total)) || !Number(total)) return undefined;
  return fillPlaceholders(t(by), formatMoney((Number(total) / count).toFixed(decimals), unit));
}
