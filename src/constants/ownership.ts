import type { Translate, TranslationKey } from '@/localization/translationKey';
import { FINANCE_TYPE } from './ids';
import { toChoices } from './options';

interface Ownership {
  id: number;
  text: TranslationKey;
  /** What its form asks for beyond name and area. */
  asks: readonly ('COST_PRICE' | 'DATE_OF_PAYMENT' | 'FREQUENCY')[];
  /** What its cost is booked as. */
  booked?: { financeTypeId: number; financeDetailId: number; financeDetails: string };
}

const { INCOME, EXPENSE } = FINANCE_TYPE;

/** How a ranch holds its land. */
const OWNERSHIPS: readonly Ownership[] = [
  { id: 1, text: 'OWNED', asks: [] },
  {
    id: 2,
    text: 'RENTED',
    asks: ['COST_PRICE', 'DATE_OF_PAYMENT', 'FREQUENCY'],
    booked: {
      financeTypeId: INCOME,
      financeDetailId: 9,
      financeDetails: 'Pasture Rent (received)',
    },
  },
  {
    id: 3,
    text: 'LEASED',
    asks: ['COST_PRICE', 'DATE_OF_PAYMENT', 'FREQUENCY'],
    booked: { financeTypeId: EXPENSE, financeDetailId: 3, financeDetails: 'Pasture Rent (paid)' },
  },
  {
    id: 4,
    text: 'PURCHASED',
    asks: ['COST_PRICE', 'DATE_OF_PAYMENT'],
    booked: { financeTypeId: EXPENSE, financeDetailId: 4, financeDetails: 'Pasture Bought' },
  },
];

export const OWNED = 1;

export const ownershipById = (id: number | null | undefined) =>
  OWNERSHIPS.find((ownership) => ownership.id === id);

export const PASTURE_MAINTENANCE_TYPES = (t: Translate) =>
  toChoices(t, ...OWNERSHIPS.map(({ id, text }) => [id, text] as const));

/** The same as a filter; 0 is no ownership but all of them. */
export const PASTURE_TYPES = (t: Translate) => [
  ...toChoices(t, [0, 'ALL']),
  ...PASTURE_MAINTENANCE_TYPES(t),
];
