export const INCOME_TYPE = 1;
export const EXPENSE_TYPE = 2;

const categories = (financeTypeId: number, firstId: number, names: string[]) =>
  names.map((name, index) => ({ id: firstId + index, name, financeTypeId }));

/**
 * Categories of income and expenses. The ids must not change, because the app uses them when it
 * books the cost or the income of an activity.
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

export const DEFAULT_MAINTENANCE_TYPES = [
  'Fence Repair',
  'Mowing',
  'Reseeding',
  'Fertilizing',
  'Weed Control',
  'Water Trough Repair',
].map((name, index) => ({ id: index + 1, name, description: '' }));
