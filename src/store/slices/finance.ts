import { createReducer } from '../createReducer';
import { type FinanceFilters, fillMissingFilters, financeFilters } from '../listFilters';

/**
 * Filters of the list of incomes and expenses. The incomes and expenses themselves are not in the
 * Redux store, because the screens read them from the database.
 */
const initial: { financeFilters: FinanceFilters } = { financeFilters };

export const financeReducer = createReducer(initial, {
  FINANCE_ASSERT_FILTERS: (_, given) => ({
    financeFilters: fillMissingFilters(financeFilters, given),
  }),
  FINANCE_RESET_FILTERS: () => initial,
  LOGOUT_SUCCESS: () => initial,
});
