import { createSliceReducer } from '../createSliceReducer';
import { type FinanceFilters, financeFilters, setEmptyFiltersToNull } from '../defaultListFilters';

/**
 * Filters of the list of incomes and expenses. The incomes and expenses themselves are not in the
 * Redux store, because the screens read them from the database.
 */
const initial: { financeFilters: FinanceFilters } = { financeFilters };

export const financeReducer = createSliceReducer(initial, {
  FINANCE_ASSERT_FILTERS: (_, given) => ({
    financeFilters: setEmptyFiltersToNull(financeFilters, given),
  }),
  FINANCE_RESET_FILTERS: () => initial,
  LOGOUT_SUCCESS: () => initial,
});
