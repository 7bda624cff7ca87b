import { toChoices } from '@/localization/translateChoices';
import type { Translate, TranslationKey } from '@/localization/translationKey';
import { FINANCE_TYPE } from './finance';

interface Ownership {
  id: number;
  text: TranslationKey;
  /**
   * Fields that the pasture form shows for this type of ownership, in addition to the name and the
   * area.
   */
  extraFields: readonly ('COST_PRICE' | 'DATE_OF_PAYMENT' | 'FREQUENCY')[];
  /**
   * The finance category of the rent or price of the pasture. Rent for a pasture that the ranch has
   * rented out is an income.
   */
  financeCategory?: { financeTypeId: number; financeDetailId: number; financeDetails: string };
}

const { INCOME, EXPENSE } = FINANCE_TYPE;

/** The types of ownership that a pasture can have, such as owned or rented. */
const OWNERSHIPS: readonly Ownership[] = [
  { id: 1, text: 'OWNED', extraFields: [] },
  {
    id: 2,
    text: 'RENTED_OUT',
    extraFields: ['COST_PRICE', 'DATE_OF_PAYMENT', 'FREQUENCY'],
    financeCategory: {
      financeTypeId: INCOME,
      financeDetailId: 9,
      financeDetails: 'Pasture Rent (received)',
    },
  },
  {
    id: 3,
    text: 'LEASED',
    extraFields: ['COST_PRICE', 'DATE_OF_PAYMENT', 'FREQUENCY'],
    financeCategory: {
      financeTypeId: EXPENSE,
      financeDetailId: 3,
      financeDetails: 'Pasture Rent (paid)',
    },
  },
  {
    id: 4,
    text: 'PURCHASED',
    extraFields: ['COST_PRICE', 'DATE_OF_PAYMENT'],
    financeCategory: {
      financeTypeId: EXPENSE,
      financeDetailId: 4,
      financeDetails: 'Pasture Bought',
    },
  },
];

export const OWNED = 1;

export const findPastureOwnershipById = (id: number | null | undefined) =>
  OWNERSHIPS.find((ownership) => ownership.id === id);

/** Returns the types of ownership from which users choose one for a pasture. */
export const PASTURE_MAINTENANCE_TYPES = (t: Translate) =>
  toChoices(t, ...OWNERSHIPS.map(({ id, text }) => [id, text] as const));
