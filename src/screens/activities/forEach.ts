import { fillText } from '@/localization/fillText';
import type { Translate } from '@/localization/translationKey';
import { isAmount, money } from '@/utils/numbers';

interface Shared {
  /** As a form holds it. */
  total: unknown;
  count: number;
  unit: string | undefined;
  by?: 'FOR_EACH_ANIMAL' | 'FOR_EACH_PASTURE';
  decimals?: number;
}

/** What a total makes for each, so that nobody takes it for the price of one: "$66.67 for each animal" */
export function forEach(
  t: Translate,
  { total, count, unit, by = 'FOR_EACH_ANIMAL', decimals = 2 }: Shared,
): string | undefined {
  if (count < 2 || !isAmount(String(total)) || !Number(total)) return undefined;
  return fillText(t(by), money((Number(total) / count).toFixed(decimals), unit));
}
