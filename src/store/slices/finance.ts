import { assertFilter, type FinanceFilters, financeFilters } from '../filters';
import { createSlice } from '../slice';

/** Which records the history shows; the records themselves are read from the phone. */
const initial: { financeFilters: FinanceFilters } = { financeFilters };

export const financeReducer = createSlice(initial, {
  FINANCE_ASSERT_FILTERS: (_, given) => ({ financeFilters: assertFilter(financeFilters, given) }),
  FINANCE_RESET_FILTERS: () => initial,
  LOGOUT_SUCCESS: () => initial,
});
