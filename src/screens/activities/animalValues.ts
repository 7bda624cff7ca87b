import { displayedTypeId } from '@/core/animals/animalTraits';
import type { Animal } from '@/store/rows';
import { isAmount, truncateDecimals } from '@/utils/numbers';

/** A figure and a day for each animal of an activity, such as its weight. */
export interface AnimalValue {
  id: number;
  animalLocalId: string;
  visualId: string;
  animalTypeId: number | null;
  date: Date;
  /** Plain digits; empty while nothing is known. */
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

const written = (amount: number) => truncateDecimals(Number(amount.toFixed(6)));

/** How a figure for all of them and those of single animals follow from each other. */
export const distributionModes = {
  /** Each weighs what was typed; together they weigh that in the mean. */
  mean: {
    shares: (typed: string, count: number) => Array<string>(count).fill(typed),
    together: (entries: AnimalValue[]) => written(sum(entries) / entries.length),
  },
  /** A total is shared among them to the cent; the first get the cents that are left over. */
  total: {
    shares(typed: string, count: number) {
      const cents = Math.round(Number(typed) * 100);
      return Array.from({ length: count }, (_, at) =>
        isAmount(typed) ? String(Math.ceil((cents - at) / count) / 100) : typed,
      );
    },
    together: (entries: AnimalValue[]) => written(sum(entries)),
  },
} as const;

export type DistributionMode = keyof typeof distributionModes;

/** How many animals have a figure of their own. */
export const countIndividualValues = (entries: AnimalValue[], shares: string[]) =>
  entries.filter(({ value }, at) => truncateDecimals(value) !== truncateDecimals(shares[at]))
    .length;

/** How many are named; the others are counted. */
const MOST = 5;

/** Whose figure is missing, by their tags: "A1, A2" */
export function tagsWithoutValue(entries: AnimalValue[]): string {
  const tags = entries.filter(({ value }) => value === '').map(({ visualId }) => visualId);
  const more = tags.length - MOST;
  return tags.slice(0, MOST).join(', ') + (more > 0 ? ` +${more}` : '');
}
