import { assertFilter, type FinanceFilters, financeFilters } from '../filters';
import { append } from '../lists';
import type { Finance } from '../rows';
import { createSlice, load } from '../slice';

interface FinanceState {
  loading: boolean;
  addFinanceLoader: boolean;
  /** What meets the filters, and what was added since. */
  finances: Finance[];
  allFinances: Finance[];
  financeChart: Finance[];
  financeFilters: FinanceFilters;
}

const initial: FinanceState = {
  loading: false,
  addFinanceLoader: false,
  finances: [],
  allFinances: [],
  financeChart: [],
  financeFilters,
};

export const financeReducer = createSlice(
  initial,
  load('ADD_FINANCE', ['loading', 'addFinanceLoader'], ({ finances, financeChart }, booked) => ({
    finances: append(finances, booked.finance),
    financeChart: append(financeChart, booked.finance),
  })),
  load('GET_FILTERED_FINANCE', 'loading', (_, { finance }) => ({ finances: finance })),
  load('GET_ALL_FINANCE', 'loading', (_, { finance }) => ({ allFinances: finance })),
  load('FINANCE_CHART_FILTER', 'loading', (_, { response }) => ({ financeChart: response })),
  load('ADD_FINANCE_DETAIL', 'loading'),
  {
    FINANCE_ASSERT_FILTERS: (_, given) => ({
      financeFilters: assertFilter(financeFilters, given),
    }),
    FINANCE_RESET_FILTERS: () => ({ financeFilters }),
    LOGOUT_SUCCESS: () => initial,
  },
);
