/**
 * Ids that tell income from expenses in finance records and categories.
 */
export const INCOME_TYPE = 1;
export const EXPENSE_TYPE = 2;
