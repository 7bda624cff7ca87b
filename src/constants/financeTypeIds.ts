/**
 * Server ids of the two types of finance records. An income has a customer, an expense has a
 * vendor.
 */
export const FINANCE_TYPE = { INCOME: 1, EXPENSE: 2 } as const;
