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
  load('ADD_FINANCE', {
    flag: ['loading', 'addFinanceLoader'],
    into: ['finances', 'financeChart'],
    from: 'finance',
    joins: append,
  }),
  load('GET_FILTERED_FINANCE', { flag: 'loading', into: 'finances', from: 'finance' }),
  load('GET_ALL_FINANCE', { flag: 'loading', into: 'allFinances', from: 'finance' }),
  load('CHART_FILTER', { flag: 'loading', into: 'financeChart', from: 'response' }),
  load('ADD_FINANCE_DETAIL', { flag: 'loading' }),
  {
    FINANCE_ASSERT_FILTERS: (_, given?: Partial<FinanceFilters>) => ({
      financeFilters: assertFilter(financeFilters, given),
    }),
    FINANCE_RESET_FILTERS: () => ({ financeFilters }),
    LOGOUT_SUCCESS: () => initial,
  },
);
