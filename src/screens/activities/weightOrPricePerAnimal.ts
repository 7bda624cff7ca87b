import { getDisplayedAnimalTypeId } from '@/core/animals/animalTraits';
import type { Animal } from '@/store/recordTypes';
import { isNormalizedAmount, truncateToThreeDecimals } from '@/utils/numbers';

/** The weight or price that an activity records for one animal, with its date. */
export interface AnimalWeightOrPrice {
  id: number;
  animalLocalId: string;
  visualId: string;
  animalTypeId: number | null;
  date: Date;
  /** The weight or price as text, such as "1250.5"; empty if none was entered. */
  value: string;
}

export const createEmptyWeightsOrPrices = (
  animals: Animal[],
  date = new Date(),
): AnimalWeightOrPrice[] =>
  animals.map((animal) => ({
    id: animal.sv_id,
    animalLocalId: animal.id,
    visualId: animal.visualId ?? '',
    animalTypeId: getDisplayedAnimalTypeId(animal),
    date,
    value: '',
  }));

const sum = (entries: AnimalWeightOrPrice[]) =>
  entries.reduce((total, { value }) => total + (Number(value) || 0), 0);

const formatSum = (amount: number) => truncateToThreeDecimals(Number(amount.toFixed(6)));

/**
 * Two ways to convert a weight or price that was entered for all animals into one per animal, and
 * back.
 */
export const perAnimalConversions = {
  /**
   * For weights: each animal gets the entered weight. The weight for all animals is their average.
   */
  mean: {
    divide: (entered: string, count: number) => Array<string>(count).fill(entered),
    combine: (entries: AnimalWeightOrPrice[]) => formatSum(sum(entries) / entries.length),
  },
  /**
   * For prices: the entered total is divided equally among the animals, in whole cents. Remaining
   * cents go to the first animals in the list. The price for all animals is the sum.
   */
  total: {
    divide(entered: string, count: number) {
      const cents = Math.round(Number(entered) * 100);
      return Array.from({ length: count }, (_, at) =>
        isNormalizedAmount(entered) ? String(Math.ceil((cents - at) / count) / 100) : entered,
      );
    },
    combine: (entries: AnimalWeightOrPrice[]) => formatSum(sum(entries)),
  },
} as const;

export type WeightOrPriceCalculation = keyof typeof perAnimalConversions;

/** Counts the animals whose weight or price was changed individually. */
export const countIndividualWeightsOrPrices = (entries: AnimalWeightOrPrice[], shares: string[]) =>
  entries.filter(
    ({ value }, at) => truncateToThreeDecimals(value) !== truncateToThreeDecimals(shares[at]),
  ).length;

const MAX_TAGS = 5;

/**
 * Returns the ear tags of the animals without a weight or price, such as "A1, A2". After five ear
 * tags, only the number of the others follows: "+3".
 */
export function findTagsWithoutWeightOrPrice(entries: AnimalWeightOrPrice[]): string {
  const tags = entries.filter(({ value }) => value === '').map(({ visualId }) => visualId);
  const more = tags.length - MAX_TAGS;
  return tags.slice(0, MAX_TAGS).join(', ') + (more > 0 ? ` +${more}` : '');
}
