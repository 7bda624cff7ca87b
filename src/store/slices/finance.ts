import { createReducer } from '../createReducer';
import { type FinanceFilters, financeFilters, withNullDefaults } from '../filters';

/**
 * Filters of the finance history. The screens read the records from the database, so the store does
 * not contain them.
 */
const initial: { financeFilters: FinanceFilters } = { financeFilters };

export const financeReducer = createReducer(initial, {
  FINANCE_ASSERT_FILTERS: (_, given) => ({
    financeFilters: withNullDefaults(financeFilters, given),
  }),
  FINANCE_RESET_FILTERS: () => initial,
  LOGOUT_SUCCESS: () => initial,
});
