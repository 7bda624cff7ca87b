import { displayedTypeId } from '@/core/animals/animalTraits';
import type { Animal } from '@/store/rows';
import { isAmount, truncateDecimals } from '@/utils/numbers';

/** The weight or price that an activity records for one animal, with its date. */
export interface AnimalValue {
  id: number;
  animalLocalId: string;
  visualId: string;
  animalTypeId: number | null;
  date: Date;
  /** A number as text, such as "1250.5"; empty if no value was entered. */
  value: string;
}

export const emptyAnimalValues = (animals: Animal[], date = new Date()): AnimalValue[] =>
  animals.map((animal) => ({
    id: animal.sv_id,
    animalLocalId: animal.id,
    visualId: animal.visualId ?? '',
    animalTypeId: displayedTypeId(animal),
    date,
    value: '',
  }));

const sum = (entries: AnimalValue[]) =>
  entries.reduce((total, { value }) => total + (Number(value) || 0), 0);

const formatSum = (amount: number) => truncateDecimals(Number(amount.toFixed(6)));

/** Conversions between the common value of all animals and the values of single animals. */
export const distributionModes = {
  /** Weights: each animal gets the entered value. The common value is the mean. */
  mean: {
    divide: (entered: string, count: number) => Array<string>(count).fill(entered),
    combine: (entries: AnimalValue[]) => formatSum(sum(entries) / entries.length),
  },
  /**
   * Prices: the entered total is divided equally to the cent, and the first animals get the
   * remaining cents. The common value is the sum.
   */
  total: {
    divide(entered: string, count: number) {
      const cents = Math.round(Number(entered) * 100);
      return Array.from({ length: count }, (_, at) =>
        isAmount(entered) ? String(Math.ceil((cents - at) / count) / 100) : entered,
      );
    },
    combine: (entries: AnimalValue[]) => formatSum(sum(entries)),
  },
} as const;

export type DistributionMode = keyof typeof distributionModes;

/** Counts the animals whose value differs from their equal share. */
export const countIndividualValues = (entries: AnimalValue[], shares: string[]) =>
  entries.filter(({ value }, at) => truncateDecimals(value) !== truncateDecimals(shares[at]))
    .length;

const MAX_TAGS = 5;

/** Returns the ear tags of the animals without a value: "A1, A2". Only the first five are named. */
export function tagsWithoutValue(entries: AnimalValue[]): string {
  const tags = entries.filter(({ value }) => value === '').map(({ visualId }) => visualId);
  const more = tags.length - MAX_TAGS;
  return tags.slice(0, MAX_TAGS).join(', ') + (more > 0 ? ` +${more}` : '');
}
