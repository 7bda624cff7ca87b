import { createReducer } from '../createReducer';
import { type FinanceFilters, financeFilters, withNullDefaults } from '../filters';

/** Which records the history shows; the records themselves are read from the phone. */
const initial: { financeFilters: FinanceFilters } = { financeFilters };

export const financeReducer = createReducer(initial, {
  FINANCE_ASSERT_FILTERS: (_, given) => ({
    financeFilters: withNullDefaults(financeFilters, given),
  }),
  FINANCE_RESET_FILTERS: () => initial,
  LOGOUT_SUCCESS: () => initial,
});
