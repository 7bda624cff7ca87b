export const INCOME_TYPE = 1;
export const EXPENSE_TYPE = 2;

const categories = (financeTypeId: number, firstId: number, names: string[]) =>
  names.map((name, index) => ({ id: firstId + index, name, financeTypeId }));

/**
 * Categories of income and expenses. The app relies on the ids for the costs and sales of
 * activities.
 */
export const FINANCE_CATEGORIES = [
  ...categories(EXPENSE_TYPE, 1, [
    'Purchased Cattle(s)',
    'Pasture Maintenance',
    'Pasture Rent (paid)',
    'Pasture Bought',
    'Breeding Cost',
    'Medical Cost',
    'Cattle Feed',
  ]),
  ...categories(INCOME_TYPE, 8, ['Cattle Sales', 'Pasture Rent (received)', 'Milk Sales']),
];

export const MAINTENANCE_TYPES = [
  'Fence Repair',
  'Mowing',
  'Reseeding',
  'Fertilizing',
  'Weed Control',
  'Water Trough Repair',
].map((name, index) => ({ id: index + 1, name, description: '' }));
