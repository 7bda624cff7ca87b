import { fillPlaceholders } from '@/localization/fillPlaceholders';
import type { Translate } from '@/localization/translationKey';
import { formatMoney, isNormalizedAmount } from '@/utils/numbers';

interface EnteredAmount {
  /** The cost, price or quantity as the form stores it: a number or text. */
  entered: unknown;
  /** True if the user enters the amount of one animal instead of a total. */
  isPerAnimal?: boolean;
  count: number;
  unit: string | undefined;
  by?: 'FOR_EACH_ANIMAL' | 'FOR_EACH_PASTURE';
}

/**
 * Returns a hint below a field for an amount, such as "$66.67 for each animal", so that users don't
 * confuse the total with the amount of one animal or pasture.
 */
export function getAmountPerAnimalText(
  t: Translate,
  { entered, isPerAnimal, count, unit, by = 'FOR_EACH_ANIMAL' }: EnteredAmount,
): string | undefined {
  if (count < 2 || !isNormalizedAmount(String(entered))) return undefined;
  // Only two decimals, because users who write decimals with a comma read "6.667 kg" as 6667 kg.
  const amount = isPerAnimal ? String(entered) : (Number(entered) / count).toFixed(2);
  return Number(amount) ? fillPlaceholders(t(by), formatMoney(amount, unit)) : undefined;
}
