import { assertFilter, type FinanceFilters, financeFilters } from '../filters';
import { append } from '../lists';
import type { Finance } from '../rows';
import { createSlice } from '../slice';

interface FinanceState {
  /** What meets the filters, and what was added since. */
  finances: Finance[];
  allFinances: Finance[];
  financeChart: Finance[];
  financeFilters: FinanceFilters;
}

const initial: FinanceState = {
  finances: [],
  allFinances: [],
  financeChart: [],
  financeFilters,
};

export const financeReducer = createSlice(initial, {
  ADD_FINANCE_SUCCESS: ({ finances, financeChart }, { finance }) => ({
    finances: append(finances, finance),
    financeChart: append(financeChart, finance),
  }),
  GET_FILTERED_FINANCE_SUCCESS: (_, { finance }) => ({ finances: finance }),
  GET_ALL_FINANCE_SUCCESS: (_, { finance }) => ({ allFinances: finance }),
  FINANCE_CHART_FILTER_SUCCESS: (_, { response }) => ({ financeChart: response }),
  FINANCE_ASSERT_FILTERS: (_, given) => ({ financeFilters: assertFilter(financeFilters, given) }),
  FINANCE_RESET_FILTERS: () => ({ financeFilters }),
  LOGOUT_SUCCESS: () => initial,
});
